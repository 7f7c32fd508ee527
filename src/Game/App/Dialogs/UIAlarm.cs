namespace Game;

/// <summary>The message ticker.</summary>
public class UIAlarm : UIBase
{
    public void AddAlarm(string strMsg, bool isBrakkaKing) { }
}

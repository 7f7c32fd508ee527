namespace Game;

/// <summary>Covers the change between scenes with a picture and a tip.</summary>
public class UILoading : UIBase
{
    public void SetLoading(EUIPage eReserved) { }
}

using Engine;

namespace Game;

/// <summary>Topics to choose from, and what there is to say about the chosen one.</summary>
public abstract class HelpPopup(int firstText, int nTopics) : TerritoryPopup
{
    [Text] const int Overview = 81305;

    [Linked] Label txtMessage = null!;
    [Linked] Choice topics = null!;

    protected override void Refresh() => (topics.Chosen, txtMessage.Text) = (-1, TableManager.GetString(Overview));

    /// <param name="topic">Counts from 1.</param>
    public void Click_Focus(int topic) =>
        txtMessage.Text = CommonUtil.CheckIndex(nTopics, topic - 1) ? TableManager.GetString(firstText + topic - 1) : "";
}

/// <summary>Explains the field.</summary>
public class UIPopupBrakkaHelp() : HelpPopup(FirstText, Topics)
{
    const int Topics = 11;
    [Text(Count = Topics)] const int FirstText = 81274;
}

/// <summary>Explains the map.</summary>
public class UIPopupGoogleHelp() : HelpPopup(FirstText, Topics)
{
    const int Topics = 7;
    [Text(Count = Topics)] const int FirstText = 81285;
}

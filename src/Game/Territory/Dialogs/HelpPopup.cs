/*
 * Shows a general text until a topic is chosen, then the text of that topic. Each subclass passes
 * its texts to the base constructor as one sequence, and Click_Focus picks from it by position, so
 * the order of the sequence must match the topic numbers that are passed in.
 */
using Engine;

namespace Game;

/// <summary>A list of topics, and the text about the selected one.</summary>
public abstract class HelpPopup(IEnumerable<int> texts) : TerritoryPopup
{
    [Text] const int Overview = 81305;

    [Linked] Label txtMessage = null!;
    [Linked] Choice topics = null!;

    protected override void Refresh()
    {
        topics.Chosen = -1;
        txtMessage.Text = TableManager.GetString(Overview);
    }

    /// <param name="topic">Counts from 1.</param>
    public void Click_Focus(int topic) =>
        txtMessage.Text = CommonUtil.Format(texts.ElementAtOrDefault(topic - 1),
            SystemValues.GuardMinutes.Value, SystemValues.WarningHours.Value,
            SystemValues.HiddenHours.Value, SystemValues.MaxFamilyTrees.Value, SystemValues.TaxHours.Value);
}

/// <summary>Explains the field.</summary>
public class UIPopupBrakkaHelp()
    : HelpPopup(Enumerable.Range(FirstText, Topics).Concat(Enumerable.Range(FirstOfLand, TopicsOfLand)))
{
    /// <summary>
    /// Topics 1 to 11 show texts 81274 to 81284, and topics 12 to 15 go on with 105030 to 105033.
    /// </summary>
    const int Topics = 11, TopicsOfLand = 4;
    [Text(Count = Topics)] const int FirstText = 81274;
    [Text(Count = TopicsOfLand)] const int FirstOfLand = 105030;
}

/// <summary>Explains the map.</summary>
public class UIPopupGoogleHelp() : HelpPopup(Enumerable.Range(FirstText, Topics))
{
    const int Topics = 7;
    [Text(Count = Topics)] const int FirstText = 81285;
}

namespace Game;

/// <summary>A character who explains something. If it is the player's own summoner, another one stands in.</summary>
public class Speaker : Standee
{
    /// <summary>Model of the character; empty if the page itself chooses the speaker.</summary>
    public string friend = "";

    protected override void OnEnabled()
    {
        if (friend != "") Show(Speech.ModelToShow(friend));
    }
}

namespace Game;

/// <summary>A character who explains something; another one if the player has it as summoner.</summary>
public class Speaker : Standee
{
    /// <summary>Model of the character; empty if the page itself chooses the speaker.</summary>
    public string friend = "";

    protected override void OnEnabled()
    {
        if (friend != "") Show(Speech.Cast(friend));
    }
}

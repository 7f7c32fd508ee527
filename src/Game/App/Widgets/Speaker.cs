namespace Game;

/// <summary>Somebody who explains something. Whoever plays that friend hears it from another.</summary>
public class Speaker : Standee
{
    /// <summary>The model; empty where the page itself says who speaks.</summary>
    public string friend = "";

    protected override void OnEnabled()
    {
        if (friend != "") Show(Speech.Cast(friend));
    }
}

using Engine;

namespace Game;

/// <summary>A button that bears the chosen one of some options, and unfolds them all.</summary>
public class Dropdown : Component
{
    [Linked] Label word = null!;
    [Linked] Node unfolded = null!;
    [Linked] Choice options = null!;

    /// <summary>The player has chosen another one.</summary>
    public event Action<int>? Changed;

    /// <summary>Counts from 0. Setting it tells nobody.</summary>
    public int Chosen
    {
        get => options.Chosen;
        set
        {
            options.Chosen = value;
            word.Text = options.Node.Children[value].GetInChildren<Label>(inactive: true)!.Text;
        }
    }

    protected override void OnStart()
    {
        Chosen = Chosen;
        options.Changed += index => Changed?.Invoke(Chosen = index);
        foreach (var option in options.Node.GetAllInChildren<Button>(inactive: true)) option.Clicked += Toggle;
    }

    protected override void OnDisabled() => unfolded.SetActive(false);

    void Toggle() => unfolded.SetActive(!unfolded.Active);
}

using Engine;

namespace Game;

/// <summary>A button that shows the selected option and opens the list of all options.</summary>
public class Dropdown : Component
{
    [Linked] Label word = null!;
    [Linked] Node unfolded = null!;
    [Linked] Choice options = null!;

    /// <summary>Raised with the new index when the player selects another option.</summary>
    public event Action<int>? Changed;

    /// <summary>Index of the selected option, from 0. Setting it does not raise <see cref="Changed"/>.</summary>
    public int Chosen
    {
        get => options.Chosen;
        set
        {
            options.Chosen = value;
            ShowChosen();
        }
    }

    protected override void OnStart()
    {
        ShowChosen();
        options.Changed += index =>
        {
            ShowChosen();
            Changed?.Invoke(index);
        };
        foreach (var option in options.Node.GetAllInChildren<Button>(inactive: true)) option.Clicked += Toggle;
    }

    void ShowChosen() => word.Text = options.Node.Children[Chosen].GetInChildren<Label>(inactive: true)!.Text;

    protected override void OnDisabled() => unfolded.SetActive(false);

    void Toggle() => unfolded.SetActive(!unfolded.Active);
}

using Engine;

namespace Game;

/// <summary>A group of buttons of which one is selected, such as tabs. Each shows its child "On" or "Off".</summary>
public class Choice : Component
{
    Button[] options = [];

    /// <summary>Raised with the new index when the player selects another option.</summary>
    public event Action<int>? Changed;

    /// <summary>Index of the selected option, from 0. Setting it does not raise <see cref="Changed"/>.</summary>
    public int Chosen
    {
        get;
        set
        {
            field = value;
            ShowChosen();
        }
    }

    protected override void OnCreate()
    {
        options = [.. Node.GetAllInChildren<Button>(inactive: true)];
        foreach (var (index, option) in options.Index()) option.Clicked += () => Choose(index);
        ShowChosen();
    }

    void ShowChosen()
    {
        foreach (var (index, option) in options.Index())
        {
            option.Node.Child("On")?.SetActive(index == Chosen);
            option.Node.Child("Off")?.SetActive(index != Chosen);
        }
    }

    void Choose(int index)
    {
        if (index == Chosen) return;
        Chosen = index;
        Changed?.Invoke(index);
    }

    /// <summary>Shows or hides the red mark of an option behind which something new is waiting.</summary>
    public void Mark(int index, bool waiting) => options[index].Node.Child("New")?.SetActive(waiting);
}

using Engine;

namespace Game;

/// <summary>One of the buttons below it is chosen: tabs, or options that exclude each other. Each shows its child "On" or "Off".</summary>
public class Choice : Component
{
    Button[] options = [];

    /// <summary>The player has chosen another one.</summary>
    public event Action<int>? Changed;

    /// <summary>Counts from 0. Setting it tells nobody.</summary>
    public int Chosen
    {
        get;
        set
        {
            field = value;
            foreach (var (index, option) in options.Index())
            {
                option.Node.Child("On")?.SetActive(index == value);
                option.Node.Child("Off")?.SetActive(index != value);
            }
        }
    }

    protected override void OnCreate()
    {
        options = [.. Node.GetAllInChildren<Button>(inactive: true)];
        foreach (var (index, option) in options.Index()) option.Clicked += () => Choose(index);
        Chosen = Chosen;
    }

    void Choose(int index)
    {
        if (index == Chosen) return;
        Chosen = index;
        Changed?.Invoke(index);
    }

    /// <summary>Shows or hides the red mark that something waits behind an option.</summary>
    public void Mark(int index, bool waiting) => options[index].Node.Child("New")?.SetActive(waiting);
}

using Engine;

namespace Game;

/// <summary>A number that the player raises and lowers within its limits.</summary>
public class Stepper : Component
{
    [Linked] Label number = null!;
    [Linked] UICustomButton[] less = [], more = [];

    int least, most;

    public int Value { get; private set; }

    /// <summary>The player has changed the value.</summary>
    public event Action<int>? Changed;

    public void Show(int value, int least, int most)
    {
        this.least = least;
        this.most = Math.Max(least, most);
        Value = Math.Clamp(value, least, this.most);
        number.Text = $"{Value:N0}";
        foreach (var button in less) button.SetEnable(Value > least);
        foreach (var button in more) button.SetEnable(Value < most);
    }

    void Step(int by)
    {
        Show(Value + by, least, most);
        Changed?.Invoke(Value);
    }

    void StepToMost() => Step(most - Value);
}

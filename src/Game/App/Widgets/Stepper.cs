using Engine;

namespace Game;

/// <summary>A number that the player raises and lowers within its limits.</summary>
public class Stepper : Component
{
    [Linked] Label number = null!;
    [Linked] UICustomButton[] less = [], more = [];

    int min, max;

    public int Value { get; private set; }

    /// <summary>Raised when the player changes the value.</summary>
    public event Action<int>? Changed;

    public void Show(int value, int min, int max)
    {
        this.min = min;
        this.max = Math.Max(min, max);
        Value = Math.Clamp(value, min, this.max);
        number.Text = $"{Value:N0}";
        foreach (var button in less) button.SetEnable(Value > min);
        foreach (var button in more) button.SetEnable(Value < max);
    }

    void Step(int by)
    {
        Show(Value + by, min, max);
        Changed?.Invoke(Value);
    }

    void StepToMost() => Step(max - Value);
}

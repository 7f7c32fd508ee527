namespace Engine;

/// <summary>
/// Base of nodes and components. A destroyed object equals null immediately, but its methods can still be called,
/// because callbacks may outlive it. `?.`, `??` and `is null` see only the reference, so compare with `==`.
/// </summary>
public abstract class EngineObject
{
    internal bool IsDestroyed;

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (b is null) return a!.IsDestroyed;
        return a is null && b.IsDestroyed;
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);
    public override bool Equals(object? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

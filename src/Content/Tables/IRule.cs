namespace Content;

/// <summary>
/// Expands compact sheets into table rows. Every class of this kind is found and applied, lower orders first.
/// </summary>
public interface IRule
{
    int Order { get; }

    void Apply(Design design);
}

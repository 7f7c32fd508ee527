namespace Content;

/// <summary>
/// Expands compact sheets into table rows. All classes that implement this run automatically, the lowest order first.
/// </summary>
public interface IRule
{
    /// <summary>0 for most rules. Those with a higher one can use rows that earlier rules have added.</summary>
    int Order { get; }

    void Apply(Design design);
}

namespace Content;

/// <summary>
/// Expands compact sheets into table rows. All classes that implement this run automatically, the lowest order first.
/// </summary>
public interface IRule
{
    int Order { get; }

    void Apply(Design design);
}

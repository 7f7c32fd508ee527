namespace Content;

/// <summary>Battles that answer one question about the sheets.</summary>
interface ISurvey
{
    IEnumerable<Trial> Trials { get; }

    /// <summary>Once they are fought: prints them, and gives a line for each aim that they miss.</summary>
    IEnumerable<string> Report();
}

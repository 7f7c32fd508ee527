namespace Content;

/// <summary>Battles that test one part of the game's balance.</summary>
interface ISurvey
{
    IEnumerable<Trial> Trials { get; }

    /// <summary>Prints the results of all trials, and returns a message for each outside its target range.</summary>
    IEnumerable<string> Report();
}

namespace Content;

/// <summary>A check of the finished content. All classes that implement this run automatically.</summary>
public interface ICheck
{
    /// <summary>Returns a message for each mistake, starting with the file and, if known, its line.</summary>
    IEnumerable<string> Run(Design design);
}

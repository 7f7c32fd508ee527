namespace Content;

/// <summary>
/// A check of the finished content, named after what must be true. All classes that implement this run automatically.
/// </summary>
public interface ICheck
{
    /// <summary>Returns a message for each mistake. It begins with the file and the line, if they are known.</summary>
    IEnumerable<string> Run(Design design);
}

namespace Content;

/// <summary>One rule that the finished content must keep. Every class of this kind is found and run.</summary>
public interface ICheck
{
    /// <summary>A message "file:line: what is wrong" for each mistake.</summary>
    IEnumerable<string> Run(Design design);
}

namespace Tests;

/// <summary>A folder of the test's own, gone when the test ends.</summary>
public abstract class TempFolder : IDisposable
{
    protected readonly string folder = Directory.CreateTempSubdirectory("roraz").FullName;

    protected TempFolder() => Statics.Restore();

    public virtual void Dispose()
    {
        Statics.Restore();
        Directory.Delete(folder, true);
    }

    protected void Write(string file, string text)
    {
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}

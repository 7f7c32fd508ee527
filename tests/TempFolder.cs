namespace Tests;

/// <summary>Base of tests that need a folder of their own, which is deleted afterwards.</summary>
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

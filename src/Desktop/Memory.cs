using System.Runtime.InteropServices;

namespace Desktop;

static class Memory
{
    public static void Reclaim()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Trim();
    }

    /// <summary>Gives back what decoding pictures, painting them and compiling shaders have left behind.</summary>
    public static void Trim()
    {
        try { if (OperatingSystem.IsLinux()) _ = malloc_trim(0); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc")] static extern int malloc_trim(nuint kept);
}

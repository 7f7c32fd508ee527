using System.Runtime.InteropServices;

namespace Desktop;

static class Memory
{
    /// <summary>Frames until dropped resources have been loaded again, and the driver has freed its memory.</summary>
    const int TrimDelay = 20;

    static int framesUntilTrim;

    public static void Reclaim()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Trim();
        TrimSoon();
    }

    /// <summary>Trims the memory after 20 frames. Call it when a lot is being loaded or drawn.</summary>
    public static void TrimSoon() => framesUntilTrim = TrimDelay;

    public static void CountFrame()
    {
        if (framesUntilTrim > 0 && --framesUntilTrim == 0) Trim();
    }

    /// <summary>
    /// Returns unused heap memory to the system (Linux only). Decoding images, drawing them and compiling shaders
    /// leave a lot of it.
    /// </summary>
    static void Trim()
    {
        try { if (OperatingSystem.IsLinux()) _ = malloc_trim(0); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc")] static extern int malloc_trim(nuint pad);
}

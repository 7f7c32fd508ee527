using System.Runtime.InteropServices;

namespace Desktop;

static class Memory
{
    /// <summary>Frames after which what was dropped has been loaded again, and the driver has let go of what that took.</summary>
    const int Settling = 20;

    static int untilTrim;

    public static void Reclaim()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        Trim();
        TrimSoon();
    }

    /// <summary>Trims the memory in some frames' time. Call it before loading or painting much.</summary>
    public static void TrimSoon() => untilTrim = Settling;

    public static void CountFrame()
    {
        if (untilTrim > 0 && --untilTrim == 0) Trim();
    }

    /// <summary>Gives back what decoding pictures, painting them and compiling shaders have left behind.</summary>
    static void Trim()
    {
        try { if (OperatingSystem.IsLinux()) _ = malloc_trim(0); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc")] static extern int malloc_trim(nuint kept);
}

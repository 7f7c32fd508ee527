using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>The window library crashes where no window can be opened; this finds out before and says why.</summary>
static class Display
{
    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string? name);

    public static void Check()
    {
        if (!OperatingSystem.IsLinux()) return;
        foreach (var (library, package) in new[] { ("libX11.so.6", "libx11-6"), ("libGL.so.1", "libgl1") })
            if (!NativeLibrary.TryLoad(library, out _)) throw new NoWindowException($"{library} is missing (package {package})");
        // the connection stays: a virtual screen starts anew when its last program leaves, and the window would fall into that
        if (XOpenDisplay(null) == 0)
            throw new NoWindowException(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } name
                ? $"the display {name} does not answer"
                : "there is no display");
    }
}

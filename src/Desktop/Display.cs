using System.Runtime.InteropServices;
using Game;

namespace Desktop;

/// <summary>The window library crashes where no window can be opened; this finds out before and says why.</summary>
static class Display
{
    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string? name);

    public static void Check()
    {
        if (!OperatingSystem.IsLinux()) return;
        foreach (var (library, package) in new[] { ("libX11.so.6", "libx11-6"), ("libGL.so.1", "libgl1") })
            if (!NativeLibrary.TryLoad(library, out _))
                throw new NoWindowException(CommonUtil.ByLanguage($"{library} 라이브러리가 없어요({package} 패키지).",
                    $"{library} is missing (package {package})."));
        // the connection stays: a virtual screen starts anew when its last program leaves, and the window would fall into that
        if (XOpenDisplay(null) == 0)
            throw new NoWindowException(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } name
                ? CommonUtil.ByLanguage($"{name} 화면이 답하지 않아요.", $"the display {name} does not answer.")
                : CommonUtil.ByLanguage("화면이 없어요.", "there is no display."));
    }
}

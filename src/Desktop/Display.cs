using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Game;
using Raylib_cs;

namespace Desktop;

/// <summary>Opens the window, or ends the program with a message. The window library itself would crash.</summary>
static unsafe class Display
{
    [DllImport("libX11.so.6")] static extern nint XOpenDisplay(string? name);

    public static void Open(int width, int height, ConfigFlags flags)
    {
        CheckRequirements();
        Raylib.SetConfigFlags(flags);
        Raylib.SetTraceLogCallback(&OnLogMessage);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(width, height, "Roraz");
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetTraceLogCallback(null);
    }

    /// <summary>
    /// Receives the window library's messages, and ends the program if the window can't be opened: after an OpenGL
    /// error (GLX, WGL or NSGL) the library would crash, and after a fatal error it leaves the exit to this callback.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLogMessage(int level, sbyte* text, sbyte* values)
    {
        string line = Logging.GetLogMessage((nint)text, (nint)values);
        bool hasFailed = level == (int)TraceLogLevel.Fatal
            || line.StartsWith("GLFW: Failed", StringComparison.Ordinal);
        if (hasFailed) Fail(line);
        if (!new[] { " GLX: ", " WGL: ", " NSGL: " }.Any(line.Contains)) return;
        Fail(OperatingSystem.IsLinux()
            ? CommonUtil.ByLanguage("화면에 OpenGL 3.3이 없어요(libgl1-mesa-dri 패키지가 대신할 수 있어요).",
                "the display has no OpenGL 3.3 (package libgl1-mesa-dri brings a software one).")
            : CommonUtil.ByLanguage("OpenGL 3.3이 없어요. 그래픽 카드의 드라이버를 설치해 주세요.",
                "there is no OpenGL 3.3. Please install the driver of the graphics card."));
    }

    static void CheckRequirements()
    {
        if (RuntimeInformation.ProcessArchitecture != Architecture.X64
            && !NativeLibrary.TryLoad(Raylib.NativeLibName, typeof(Raylib).Assembly, null, out _))
        {
            Fail(CommonUtil.ByLanguage($"{RuntimeInformation.RuntimeIdentifier}에서는 열 수 없어요. x64 컴퓨터나 맥이 필요해요.",
                $"{RuntimeInformation.RuntimeIdentifier} is not supported, only x64 and Macs are."));
        }
        if (!OperatingSystem.IsLinux()) return;
        foreach (var (library, package) in new[] { ("libX11.so.6", "libx11-6"), ("libGL.so.1", "libgl1") })
            if (!NativeLibrary.TryLoad(library, out _))
                Fail(CommonUtil.ByLanguage($"{library} 라이브러리가 없어요({package} 패키지).",
                    $"{library} is missing (package {package})."));
        // this connection is never closed: a virtual X server resets when its last client disconnects, and the window
        // would open during that reset
        if (XOpenDisplay(null) != 0) return;
        if (Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 })
            Fail(CommonUtil.ByLanguage("Xwayland가 없거나 응답하지 않아요(xwayland 패키지).",
                "Xwayland is missing or does not answer (package xwayland)."));
        Fail(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } name
            ? CommonUtil.ByLanguage($"{name} 화면이 응답하지 않아요.", $"the display {name} does not answer.")
            : CommonUtil.ByLanguage("화면이 없어요.", "there is no display."));
    }

    /// <summary>
    /// Shows the reason and ends the program. An exception could not pass through the native library that may be
    /// calling.
    /// </summary>
    static void Fail(string reason)
    {
        Notice.Show(CommonUtil.ByLanguage("로라즈의 창을 열지 못했어요: ", "Roraz cannot open its window: ") + reason);
        Environment.Exit(1);
    }
}

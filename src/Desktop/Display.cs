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
            ? CommonUtil.ByLanguage("화면이 OpenGL 3.3을 지원하지 않아요(libgl1-mesa-dri 패키지를 설치하면 돼요).",
                "the display does not support OpenGL 3.3 (package libgl1-mesa-dri adds it in software).")
            : CommonUtil.ByLanguage("OpenGL 3.3을 쓸 수 없어요. 그래픽 카드 드라이버를 설치해 주세요.",
                "OpenGL 3.3 is not available. Please install your graphics card's driver."));
    }

    static void CheckRequirements()
    {
        if (RuntimeInformation.ProcessArchitecture != Architecture.X64
            && !NativeLibrary.TryLoad(Raylib.NativeLibName, typeof(Raylib).Assembly, null, out _))
        {
            Fail(CommonUtil.ByLanguage($"{RuntimeInformation.RuntimeIdentifier}에서는 실행할 수 없어요. x64 컴퓨터나 맥이 필요해요.",
                $"{RuntimeInformation.RuntimeIdentifier} is not supported. Roraz needs an x64 processor or a Mac."));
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
                "Xwayland is missing or not responding (package xwayland)."));
        Fail(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } name
            ? CommonUtil.ByLanguage($"{name} 화면이 응답하지 않아요.", $"the display {name} is not responding.")
            : CommonUtil.ByLanguage("화면을 찾지 못했어요.", "no display was found."));
    }

    /// <summary>
    /// Shows the reason and ends the program. An exception could not pass through the native library that may be
    /// calling.
    /// </summary>
    static void Fail(string reason)
    {
        Notice.Show(CommonUtil.ByLanguage("로라즈의 창을 열지 못했어요: ", "Roraz could not open its window: ") + reason);
        Environment.Exit(1);
    }
}

using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Takes down what Raylib complains of. Where there can't be a window, the app says so in a message of the system's own, and ends.</summary>
static unsafe partial class Complaints
{
    const string NoWindow = "A window can't be opened: there is no display, or it has no OpenGL 3.3.";
    const string Advice = "窗口打不开：没有显示器，或者显卡不支持 OpenGL 3.3。请更新显卡驱动，再试一次。";

    static string app = "";
    static Log? log;

    public static void Hear(string app, Log? log)
    {
        (Complaints.app, Complaints.log) = (app, log);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Take);
    }

    [DoesNotReturn]
    public static void GiveUp()
    {
        Write(NoWindow);
        SystemMessage.Show(app, Advice);
        Environment.Exit(1);
    }

    /// <summary>Raylib goes on without OpenGL, and would crash next.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(int level, sbyte* text, sbyte* values)
    {
        var complaint = Logging.GetLogMessage((nint)text, (nint)values);
        Write(complaint);
        if (!Raylib.IsWindowReady() && AboutOpenGl().IsMatch(complaint)) GiveUp();
    }

    static void Write(string complaint)
    {
        if (log == null) Console.Error.WriteLine(complaint);
        else log.Error(complaint);
    }

    [GeneratedRegex("OpenGL|GLX|WGL")]
    private static partial Regex AboutOpenGl();
}

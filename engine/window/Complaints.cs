using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Logs the warnings of Raylib, such as those of a graphics driver that rejects a shader.</summary>
static unsafe class Complaints
{
    static Log? log;

    /// <param name="log">If null, the warnings go to the standard error.</param>
    public static void Hear(Log? log)
    {
        Complaints.log = log;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Take);
    }

    public static void Write(string complaint)
    {
        if (log == null) Console.Error.WriteLine(complaint);
        else log.Error(complaint);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(int level, sbyte* text, sbyte* values) => Write(Logging.GetLogMessage((nint)text, (nint)values));
}

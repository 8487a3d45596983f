using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>Logs graphics errors: why the window can't be opened, or why the driver rejects a shader.</summary>
static unsafe class GraphicsLog
{
    static Log? log;

    /// <param name="log">Receives the warnings. If it is null, they go to standard error.</param>
    public static void WriteTo(Log? log)
    {
        GraphicsLog.log = log;
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Receive);
    }

    public static void Write(string message)
    {
        if (log == null) Console.Error.WriteLine(message);
        else log.Error(message);
    }

    /// <summary>
    /// Receives a message of Raylib. The text contains placeholders, as in C, which Raylib's class <see cref="Logging"/> replaces with the
    /// values.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Receive(int level, sbyte* text, sbyte* values) => Write(Logging.GetLogMessage((nint)text, (nint)values));
}

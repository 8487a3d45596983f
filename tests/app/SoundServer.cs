using System.Diagnostics;

namespace Whale.Tests.App;

/// <summary>A PulseAudio server that writes its output to a pipe.</summary>
sealed class SoundServer : IDisposable
{
    const string Program = "pulseaudio";

    readonly Process process;

    /// <summary>The file from which the server's output can be read.</summary>
    readonly string pipe;

    /// <param name="folder">Folder for the server's files. Programs reconnect to a restarted server only if its folder is the same.</param>
    public SoundServer(string folder)
    {
        pipe = Path.Combine(folder, "played");
        // -n skips the usual modules, and each -L loads one: the first accepts connections, the second writes all sound to the pipe.
        string[] arguments =
        [
            "-n", "--daemonize=no", "--exit-idle-time=-1", "--use-pid-file=no",
            "-L", $"module-native-protocol-unix auth-anonymous=1 socket={SocketIn(folder)}",
            "-L", $"module-pipe-sink file={pipe}",
        ];
        var start = new ProcessStartInfo(Program, arguments)
        {
            RedirectStandardError = true,
            Environment = { ["HOME"] = folder, ["XDG_RUNTIME_DIR"] = folder },
        };
        process = Process.Start(start)!;
        // Discards the server's messages. If nobody read them, the server would stop as soon as their buffer is full.
        process.BeginErrorReadLine();
    }

    public static bool Exists
    {
        get
        {
            var searchPath = Environment.GetEnvironmentVariable("PATH") ?? "";
            return searchPath.Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, Program)));
        }
    }

    /// <summary>Returns the sound server's address for the environment variable PULSE_SERVER.</summary>
    public static string AddressIn(string folder) => "unix:" + SocketIn(folder);

    static string SocketIn(string folder) => Path.Combine(folder, "sound");

    /// <summary>Waits for a sound, and returns the loudest sample of the next half second. Throws after a long silence.</summary>
    public int Listen()
    {
        // If the app stays silent, this kills the server. Waiting for its output then ends with an exception.
        using var patience = new CancellationTokenSource(Play.Patience);
        using var killAfterTimeout = patience.Token.Register(process.Kill);

        while (!File.Exists(pipe) && !process.HasExited) Thread.Sleep(50);
        using var output = new BinaryReader(File.OpenRead(pipe));
        while (output.ReadInt16() == 0) { } // skips the silence before the first sound

        const int sampleCount = SoundClip.Rate; // half a second in stereo
        var samples = Enumerable.Range(0, sampleCount).Select(_ => output.ReadInt16());
        return samples.Max();
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        File.Delete(pipe);
    }
}

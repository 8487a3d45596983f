using System.Diagnostics;
using Tmds.DBus.Protocol;

namespace Whale.Tests.App;

/// <summary>Tests the requests that the app sends to the Linux desktop over D-Bus.</summary>
public sealed class DesktopTests : WindowFixture
{
    [Fact]
    public async Task The_app_asks_the_desktop_to_keep_the_screen_on()
    {
        using var bus = new PrivateBus();
        using var desktop = new DBusConnection(bus.Address);
        var recorder = await RecordRequests(desktop, service: "ScreenSaver");

        using var app = OpenApp(bus, openGlVersion: "3.3");
        try
        {
            var request = await recorder.FirstRequest.WaitAsync(Play.Patience);
            Assert.Equal("Inhibit", request); // the desktop's method that keeps the screen on
        }
        finally
        {
            app.Kill();
            await app.WaitForExitAsync();
        }
    }

    [Fact]
    public async Task The_desktop_shows_an_error_if_the_graphics_driver_is_too_old()
    {
        using var bus = new PrivateBus();
        using var desktop = new DBusConnection(bus.Address);
        var recorder = await RecordRequests(desktop, service: "Notifications");

        using var app = OpenApp(bus, openGlVersion: "2.1");
        using var deadline = KillWhenLate(app);
        var request = await recorder.FirstRequest.WaitAsync(Play.Patience);
        Assert.Equal("Notify", request); // the desktop's method that shows a message
        var errors = await app.StandardError.ReadToEndAsync(); // returns when the app has exited by itself
        Assert.Contains("update the graphics driver so that it supports OpenGL 3.3", errors);
    }

    /// <summary>Adds a service to the bus that looks like the desktop's own, but only records the app's requests.</summary>
    static async Task<RequestRecorder> RecordRequests(DBusConnection desktop, string service)
    {
        await desktop.ConnectAsync();
        var recorder = new RequestRecorder("/org/freedesktop/" + service);
        desktop.AddMethodHandler(recorder);
        await desktop.RequestNameAsync("org.freedesktop." + service, RequestNameOptions.None);
        return recorder;
    }

    Process OpenApp(PrivateBus bus, string openGlVersion)
    {
        var start = new ProcessStartInfo("dotnet", [ProgramPath, "--scene", "Bare"])
        {
            RedirectStandardError = true,
            Environment =
            {
                ["DBUS_SESSION_BUS_ADDRESS"] = bus.Address,
                ["MESA_GL_VERSION_OVERRIDE"] = openGlVersion,
                ["XDG_DATA_HOME"] = folder,
                ["DISPLAY"] = DisplayName,
            },
        };
        return Process.Start(start)!;
    }

    /// <summary>A D-Bus service that answers every request with a number, as the desktop's services do.</summary>
    sealed class RequestRecorder(string path) : IPathMethodHandler
    {
        readonly TaskCompletionSource<string> firstRequest = new();

        public Task<string> FirstRequest => firstRequest.Task;
        public string Path => path;
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            const string unsignedInteger = "u"; // D-Bus's name for this type
            using var answer = context.CreateReplyWriter(unsignedInteger);
            answer.WriteUInt32(1);
            context.Reply(answer.CreateMessage());
            firstRequest.TrySetResult(context.Request.MemberAsString!);
            return default;
        }
    }
}

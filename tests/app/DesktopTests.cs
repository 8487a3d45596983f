using System.Diagnostics;
using Tmds.DBus.Protocol;

namespace Whale.Tests.App;

/// <summary>Tests the requests that the app sends to the Linux desktop over D-Bus.</summary>
public sealed class DesktopTests : WindowFixture
{
    [Theory]
    [InlineData("ScreenSaver", "Inhibit", "3.3", "")]
    [InlineData("Notifications", "Notify", "2.1", "update the graphics driver so that it supports OpenGL 3.3")]
    public async Task The_desktop_keeps_the_screen_on_or_shows_a_startup_error(string service, string expectedRequest, string openGlVersion, string expectedError)
    {
        using var bus = new PrivateBus();
        using var desktop = new DBusConnection(bus.Address);
        await desktop.ConnectAsync();
        var recorder = new RequestRecorder("/org/freedesktop/" + service);
        desktop.AddMethodHandler(recorder);
        await desktop.RequestNameAsync("org.freedesktop." + service, RequestNameOptions.None);

        var start = new ProcessStartInfo("dotnet", [typeof(DesktopTests).Assembly.Location, "--scene", "Bare"])
        {
            RedirectStandardError = true,
            Environment =
            {
                ["DBUS_SESSION_BUS_ADDRESS"] = bus.Address,
                ["MESA_GL_VERSION_OVERRIDE"] = openGlVersion,
                ["XDG_DATA_HOME"] = folder,
                ["DISPLAY"] = ScreenName,
            },
        };
        using var app = Process.Start(start)!;
        using var deadline = KillWhenLate(app);
        try
        {
            Assert.Equal(expectedRequest, await recorder.FirstRequest.WaitAsync(Play.Patience));
        }
        finally
        {
            var exitsByItself = expectedError != "";
            if (!exitsByItself) app.Kill();
        }
        Assert.Contains(expectedError, await app.StandardError.ReadToEndAsync());
    }

    /// <summary>A D-Bus service that answers every request with a number.</summary>
    sealed class RequestRecorder(string path) : IPathMethodHandler
    {
        readonly TaskCompletionSource<string> firstRequest = new();

        public Task<string> FirstRequest => firstRequest.Task;
        public string Path => path;
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            using var answer = context.CreateReplyWriter("u");
            answer.WriteUInt32(1);
            context.Reply(answer.CreateMessage());
            firstRequest.TrySetResult(context.Request.MemberAsString!);
            return default;
        }
    }
}

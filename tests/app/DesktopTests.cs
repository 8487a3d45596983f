using System.Diagnostics;
using Tmds.DBus.Protocol;

namespace Whale.Tests.App;

/// <summary>Tests the requests that the app sends to the Linux desktop over D-Bus.</summary>
public sealed class DesktopTests : WindowFixture
{
    [Theory]
    [InlineData("ScreenSaver", "Inhibit", "3.3", "")]
    [InlineData("Notifications", "Notify", "2.1", "update the graphics driver so that it supports OpenGL 3.3")]
    public async Task The_desktop_keeps_the_screen_on_or_shows_a_startup_error(string part, string request, string openGl, string lastWords)
    {
        using var bus = new PrivateBus();
        using var patience = new CancellationTokenSource(Play.Patience);
        using var desktop = new DBusConnection(bus.Address);
        await desktop.ConnectAsync();
        var service = new Service("/org/freedesktop/" + part);
        desktop.AddMethodHandler(service);
        await desktop.RequestNameAsync("org.freedesktop." + part, RequestNameOptions.None);

        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(DesktopTests).Assembly.Location, "--scene", "Bare"])
        {
            RedirectStandardError = true,
            Environment = { ["DBUS_SESSION_BUS_ADDRESS"] = bus.Address, ["MESA_GL_VERSION_OVERRIDE"] = openGl, ["XDG_DATA_HOME"] = folder },
        })!;
        using var end = patience.Token.Register(program.Kill);
        try
        {
            Assert.Equal(request, await service.Asked.WaitAsync(patience.Token));
        }
        finally
        {
            if (lastWords == "") program.Kill();
        }
        Assert.Contains(lastWords, await program.StandardError.ReadToEndAsync());
    }

    /// <summary>A D-Bus service that answers every request with a number.</summary>
    sealed class Service(string path) : IPathMethodHandler
    {
        readonly TaskCompletionSource<string> asked = new();

        public Task<string> Asked => asked.Task;
        public string Path => path;
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            using var answer = context.CreateReplyWriter("u");
            answer.WriteUInt32(1);
            context.Reply(answer.CreateMessage());
            asked.TrySetResult(context.Request.MemberAsString!);
            return default;
        }
    }
}

using System.Net;
using System.Net.Sockets;

namespace Whale.Frame;

/// <summary>
/// Sends requests to a clinic's server. Uses a background thread, because on Windows, each request can first search for a proxy. That takes
/// many seconds in some networks, and the window would hang meanwhile.
/// </summary>
sealed class ServerConnection() : DelegatingHandler(new SocketsHttpHandler
{
    UseCookies = false,
    AllowAutoRedirect = false,
    ConnectCallback = FindAndConnect,
})
{
    /// <summary>Seconds that each address has before the next one is tried at the same time.</summary>
    const double HeadStart = 0.3;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled) =>
        Task.Run(() => base.SendAsync(request, cancelled), cancelled);

    static async ValueTask<Stream> FindAndConnect(SocketsHttpConnectionContext context, CancellationToken cancelled)
    {
        var server = context.DnsEndPoint; // or the proxy
        var addresses = await Dns.GetHostAddressesAsync(server.Host, cancelled);
        return await ConnectToFastest(addresses, server.Port, cancelled);
    }

    /// <summary>
    /// Connects to the address that answers first. In some homes, IPv6 is broken. By default, .NET waits longer for an IPv6 address than any
    /// request may take, and never tries IPv4.
    /// </summary>
    internal static async Task<Stream> ConnectToFastest(IPAddress[] addresses, int port, CancellationToken cancelled)
    {
        using var race = CancellationTokenSource.CreateLinkedTokenSource(cancelled);
        var attempts = new List<Task<Stream>>();
        foreach (var address in addresses)
        {
            var delay = attempts.Count * HeadStart;
            attempts.Add(ConnectAfter(delay, address, port, race.Token));
        }

        await foreach (var attempt in Task.WhenEach(attempts))
        {
            if (!attempt.IsCompletedSuccessfully) continue;
            // If a second address has answered at the same moment, the garbage collector closes its connection.
            await race.CancelAsync();
            return await attempt;
        }
        var lastAttempt = attempts[^1];
        return await lastAttempt; // All attempts have failed, so this throws the error of the last one.
    }

    static async Task<Stream> ConnectAfter(double seconds, IPAddress address, int port, CancellationToken cancelled)
    {
        await Task.Delay(TimeSpan.FromSeconds(seconds), cancelled);
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(address, port, cancelled);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}

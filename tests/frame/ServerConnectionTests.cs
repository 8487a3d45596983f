using System.Net;
using System.Net.Sockets;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests how the app connects to a clinic's server that has several addresses.</summary>
public class ServerConnectionTests
{
    /// <summary>In some homes, the router announces IPv6 although it leads nowhere.</summary>
    [Fact]
    public async Task If_the_first_address_never_answers_the_next_one_is_tried()
    {
        using var server = new TcpListener(IPAddress.Loopback, port: 0);
        server.Start();
        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        using var silentServer = new BusyServer("127.0.0.2", port);

        IPAddress[] addresses = [silentServer.Address, IPAddress.Loopback];
        var connecting = ServerConnection.ConnectToFastest(addresses, port, CancellationToken.None);
        await using var connection = await connecting.WaitAsync(TimeSpan.FromSeconds(10)); // a third of the time that a sign-in may take
        using var client = await server.AcceptTcpClientAsync();
        Assert.True(client.Connected);
    }

    /// <summary>Mobile networks can need seconds for a connection.</summary>
    [Fact]
    public async Task A_slow_address_is_still_awaited_after_the_next_one_was_tried()
    {
        using var slowServer = new BusyServer("127.0.0.2", port: 0);
        using var silentServer = new BusyServer("127.0.0.3", slowServer.Port);
        IPAddress[] addresses = [slowServer.Address, silentServer.Address];
        var connecting = ServerConnection.ConnectToFastest(addresses, slowServer.Port, CancellationToken.None);
        await Task.Delay(500);
        slowServer.AcceptWaitingClient();
        // The system repeats its unanswered request to connect after a second.
        await using var connection = await connecting.WaitAsync(TimeSpan.FromSeconds(20));
    }

    /// <summary>A server that answers no further clients while the first one waits to be accepted.</summary>
    sealed class BusyServer : IDisposable
    {
        readonly TcpListener listener;
        readonly TcpClient waitingClient = new();

        public BusyServer(string address, int port)
        {
            listener = new TcpListener(IPAddress.Parse(address), port);
            listener.Start(backlog: 0);
            waitingClient.Connect((IPEndPoint)listener.LocalEndpoint);
        }

        public IPAddress Address => ((IPEndPoint)listener.LocalEndpoint).Address;
        public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

        public void AcceptWaitingClient() => listener.AcceptTcpClient().Dispose();

        public void Dispose()
        {
            waitingClient.Dispose();
            listener.Dispose();
        }
    }
}

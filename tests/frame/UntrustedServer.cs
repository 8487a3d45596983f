using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Whale.Tests.Frame;

/// <summary>A real server on this computer. It has made its certificate itself, so no client should trust it.</summary>
sealed class UntrustedServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, port: 0); // The system chooses a free port.
    readonly X509Certificate2 certificate = CreateCertificate();

    public UntrustedServer()
    {
        listener.Start();
        ReceivedBytes = Task.Run(AcceptConnection);
    }

    public string Address => $"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/admin/api/";

    /// <summary>Number of bytes that the first client sends at once. 0 if the client refuses the certificate.</summary>
    public Task<int> ReceivedBytes { get; }

    static X509Certificate2 CreateCertificate()
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        var yesterday = DateTimeOffset.Now.AddDays(-1);
        var tomorrow = DateTimeOffset.Now.AddDays(1);
        return request.CreateSelfSigned(yesterday, tomorrow);
    }

    async Task<int> AcceptConnection()
    {
        using var client = await listener.AcceptTcpClientAsync();
        using var connection = new SslStream(client.GetStream());
        try
        {
            await connection.AuthenticateAsServerAsync(certificate);
            return await connection.ReadAsync(new byte[100]);
        }
        catch (Exception error) when (error is IOException or AuthenticationException)
        {
            return 0;
        }
    }

    public void Dispose()
    {
        listener.Dispose();
        certificate.Dispose();
    }
}

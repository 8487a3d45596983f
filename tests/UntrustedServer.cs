using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Whale.Tests;

/// <summary>A web server on this computer. It has issued its own certificate, so no client should trust it.</summary>
sealed class UntrustedServer : IDisposable
{
    readonly X509Certificate2 certificate;
    readonly TcpListener listener = new(IPAddress.Loopback, port: 0); // The system chooses a free port.
    readonly Task receivingRequest;

    /// <param name="isExpired">Whether the certificate expired yesterday.</param>
    public UntrustedServer(bool isExpired = false)
    {
        certificate = CreateCertificate(isExpired);
        listener.Start();
        receivingRequest = Task.Run(ReceiveRequest);
    }

    public string Address => $"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/";

    public void Dispose()
    {
        listener.Dispose();
        certificate.Dispose();
    }

    /// <summary>Waits for a request, and returns whether there was one.</summary>
    public bool AwaitRequest(TimeSpan timeout) => receivingRequest.Wait(timeout);

    static X509Certificate2 CreateCertificate(bool isExpired)
    {
        using var key = RSA.Create();
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        var lastMonth = DateTimeOffset.Now.AddDays(-30);
        var yesterday = DateTimeOffset.Now.AddDays(-1);
        var tomorrow = DateTimeOffset.Now.AddDays(1);
        return request.CreateSelfSigned(notBefore: lastMonth, notAfter: isExpired ? yesterday : tomorrow);
    }

    /// <summary>
    /// Returns when a client has sent a request. The client may connect a few times, but sends a request only if it accepts the
    /// certificate.
    /// </summary>
    async Task ReceiveRequest()
    {
        while (true)
        {
            using var client = await listener.AcceptTcpClientAsync();
            using var connection = new SslStream(client.GetStream());
            try
            {
                await connection.AuthenticateAsServerAsync(certificate);
                var receivedBytes = await connection.ReadAsync(new byte[1]);
                if (receivedBytes == 1) return;
            }
            catch (Exception error) when (error is IOException or AuthenticationException)
            {
                // The client has rejected the certificate.
            }
        }
    }
}

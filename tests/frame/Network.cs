using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>A simulated network between the app and its server. Requests are answered immediately, and can be made to fail.</summary>
sealed class Network(TrainingServer server) : DelegatingHandler(server)
{
    /// <summary>Returns the response to a request with this path, or null to let the server respond.</summary>
    Func<string, string?> fakeResponse = _ => null;

    /// <summary>Path and fields of each request.</summary>
    public List<(string Path, string Fields)> Sent { get; } = [];

    /// <summary>Cookie of the last request.</summary>
    public string Cookie { get; private set; } = "";

    public TrainingDatabase Database => server.Database;

    /// <summary>Whether requests fail to reach the server.</summary>
    public bool IsDown { get; set; }

    /// <summary>Whether a request with this path reaches the server, but the response is lost.</summary>
    public Predicate<string> LosesResponse { get; set; } = _ => false;

    /// <summary>Set this to true to simulate a server that never responds.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Real time between a request and its response or its failure.</summary>
    public TimeSpan ResponseDelay { get; set; }

    /// <summary>Character set in the header of each fake response.</summary>
    public string Charset { get; set; } = "utf-8";

    /// <summary>Responds with this text to all requests, which then don't reach the server.</summary>
    public void Fake(string response) => fakeResponse = _ => response;

    /// <summary>Responds with this text to requests with this path only.</summary>
    public void Fake(string path, string response) => fakeResponse = requestPath => requestPath == path ? response : null;

    /// <summary>Lets the server respond again.</summary>
    public void StopFaking() => fakeResponse = _ => null;

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled)
    {
        var path = request.RequestUri!.AbsolutePath.Replace("/admin/api/", "");
        // A GET request has its fields in the address.
        var fields = request.Content?.ReadAsStringAsync(cancelled).Result ?? request.RequestUri.Query;
        Sent.Add((path, fields));
        Cookie = request.Headers.TryGetValues("Cookie", out var cookies) ? string.Join('|', cookies) : "";

        if (IsDown)
        {
            await Delay();
            throw new HttpRequestException(HttpRequestError.ConnectionError);
        }
        if (IsSilent) return await new TaskCompletionSource<HttpResponseMessage>().Task;
        if (fakeResponse(path) is { } text)
        {
            var content = new StringContent(text);
            content.Headers.ContentType = new("text/html", Charset); // the default of PHP servers, even for JSON
            return new HttpResponseMessage { Content = content };
        }

        var response = Send(request, cancelled);
        if (LosesResponse(path)) throw new HttpRequestException(HttpRequestError.ResponseEnded);
        await Delay();
        return response;
    }

    Task Delay() => ResponseDelay == TimeSpan.Zero ? Task.CompletedTask : Task.Delay(ResponseDelay, CancellationToken.None);
}

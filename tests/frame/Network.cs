using Whale.Frame;


namespace Whale.Tests.Frame;

/// <summary>A simulated network between the app and its server. Requests are answered immediately, and can be made to fail.</summary>
sealed class Network(TrainingServer server) : DelegatingHandler(server)
{
    /// <summary>Path and form data of each request.</summary>
    public List<(string Path, string Form)> Sent { get; } = [];

    /// <summary>Cookie of the last request.</summary>
    public string Cookie { get; private set; } = "";

    public TrainingDatabase Database => server.Database;

    /// <summary>Whether requests fail to reach the server.</summary>
    public bool IsDown { get; set; }

    /// <summary>Whether a request with this path reaches the server, but the response is lost.</summary>
    public Predicate<string> LosesAnswer { get; set; } = _ => false;

    /// <summary>Set this to true to simulate a server that never responds.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Returns the response to a request with this path, or null to let the server answer.</summary>
    public Func<string, string?> Answer { get; set; } = _ => null;

    /// <summary>Character set in the header of each <see cref="Answer"/>.</summary>
    public string Charset { get; set; } = "utf-8";

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled)
    {
        var path = request.RequestUri!.AbsolutePath.Replace("/admin/api/", "");
        Sent.Add((path, request.Content?.ReadAsStringAsync(cancelled).Result ?? request.RequestUri.Query));
        Cookie = request.Headers.TryGetValues("Cookie", out var cookies) ? string.Join('|', cookies) : "";
        if (IsDown) throw new HttpRequestException(HttpRequestError.ConnectionError);
        if (IsSilent) return new TaskCompletionSource<HttpResponseMessage>().Task;
        if (Answer(path) is { } answer) return Task.FromResult(new HttpResponseMessage { Content = new StringContent(answer) { Headers = { ContentType = new("text/html", Charset) } } });
        var response = Send(request, cancelled);
        return LosesAnswer(path) ? throw new HttpRequestException(HttpRequestError.ResponseEnded) : Task.FromResult(response);
    }
}

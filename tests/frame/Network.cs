using Whale.Frame;


namespace Whale.Tests.Frame;

/// <summary>The connection between the app and the server. It answers at once and can simulate failures.</summary>
sealed class Network(TrainingServer server) : DelegatingHandler(server)
{
    /// <summary>Path and form of each request.</summary>
    public List<(string Path, string Form)> Sent { get; } = [];

    /// <summary>Cookie of the last request.</summary>
    public string Cookie { get; private set; } = "";

    public TrainingDatabase Database => server.Database;

    /// <summary>Whether requests fail to reach the server.</summary>
    public bool IsDown { get; set; }

    /// <summary>Whether a request with this path arrives but its answer is lost.</summary>
    public Predicate<string> LosesAnswer { get; set; } = _ => false;

    /// <summary>Whether requests are never answered.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Answers in place of the server, unless the result is null.</summary>
    public Func<string, string?> Answer { get; set; } = _ => null;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancelled)
    {
        var path = request.RequestUri!.AbsolutePath.Replace("/admin/api/", "");
        Sent.Add((path, request.Content?.ReadAsStringAsync(cancelled).Result ?? request.RequestUri.Query));
        Cookie = request.Headers.TryGetValues("Cookie", out var cookies) ? string.Join('|', cookies) : "";
        if (IsDown) throw new HttpRequestException(HttpRequestError.ConnectionError);
        if (IsSilent) return new TaskCompletionSource<HttpResponseMessage>().Task;
        if (Answer(path) is { } answer) return Task.FromResult(new HttpResponseMessage { Content = new StringContent(answer) });
        var response = Send(request, cancelled);
        return LosesAnswer(path) ? throw new HttpRequestException(HttpRequestError.ResponseEnded) : Task.FromResult(response);
    }
}

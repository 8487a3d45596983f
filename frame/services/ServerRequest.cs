using System.Net.Sockets;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>A request that is on its way. A routine waits for it with <c>yield return request;</c> and then reads the answer.</summary>
public sealed class ServerRequest
{
    /// <summary>Far more than the records of many years.</summary>
    const long LongestAnswer = 4 << 20;

    readonly GameTime time;
    readonly double latest;
    readonly CancellationTokenSource cancellation = new();
    readonly Task<Answer> sending;
    Answer? answer;

    /// <param name="form">What is posted; without it the address is only read.</param>
    internal ServerRequest(HttpMessageInvoker network, string address, HttpContent? form, string cookie, float timeout, World world)
    {
        time = world.Time;
        latest = time.RealNow + timeout;
        sending = Send(network, address, form, cookie, world.Log, cancellation.Token);
    }

    sealed record Answer(string Body, string Cookie = "", string Error = "", bool IsServers = true);

    public bool IsDone
    {
        get
        {
            if (answer == null && sending.IsCompleted) answer = sending.Result;
            else if (answer == null && time.RealNow >= latest)
            {
                answer = new Answer("", Error: "Request timed out", IsServers: false);
                cancellation.Cancel();
            }
            return answer != null;
        }
    }

    /// <summary>Why there is no answer; empty when there is one.</summary>
    public string Error => IsDone ? answer!.Error : "";

    /// <summary>Whether the server could be reached, whatever it said.</summary>
    public bool IsAnswered => IsDone && answer!.IsServers;

    /// <summary>The cookies that came with the answer, each with what it is for.</summary>
    public string Cookie => IsDone ? answer!.Cookie : "";

    /// <summary>The answer as this kind of record; null when none came or it is something else.</summary>
    public T? Read<T>() where T : class => IsDone && answer!.Error == "" ? Json.Read<T>(answer.Body) : null;

    /// <summary>Whether the server has taken what it was sent: it says so in a word, or in a record that doesn't deny it.</summary>
    public bool IsReceipt => Read<Receipt>() is { success: not false } || IsDone && answer!.Body.Trim().Trim('"').ToLowerInvariant() is "ok" or "success";

    public static implicit operator Wait(ServerRequest request) => Wait.While(() => !request.IsDone);

    static async Task<Answer> Send(HttpMessageInvoker network, string address, HttpContent? form, string cookie, Log log, CancellationToken cancelled)
    {
        try
        {
            using var message = Message(address, form);
            if (cookie != "") message.Headers.TryAddWithoutValidation("Cookie", cookie);
            using var response = await network.SendAsync(message, cancelled);
            if (!response.IsSuccessStatusCode) return new Answer("", Error: $"HTTP/1.1 {(int)response.StatusCode} {response.StatusCode}");
            await response.Content.LoadIntoBufferAsync(LongestAnswer, cancelled);
            return new Answer(await response.Content.ReadAsStringAsync(cancelled), CookieOf(response));
        }
        catch (Exception error)
        {
            if (!cancelled.IsCancellationRequested) log.Warning($"[ServerRequest] {(error is HttpRequestException ? error.Message : error)}");
            return new Answer("", Error: Describe(error), IsServers: false);
        }
    }

    /// <summary>Nothing is sent that others on the way could read.</summary>
    internal static HttpRequestMessage Message(string address, HttpContent? form) => address.StartsWith("https://")
        ? new(form == null ? HttpMethod.Get : HttpMethod.Post, address) { Content = form }
        : throw new InvalidOperationException("Malformed URL, it must be https");

    /// <summary>Some servers send it in a header of their own.</summary>
    static string CookieOf(HttpResponseMessage response) => response.Headers
        .Where(header => header.Key.Contains("cookie", StringComparison.OrdinalIgnoreCase))
        .OrderByDescending(header => header.Key.Equals("Set-Cookie", StringComparison.OrdinalIgnoreCase))
        .Select(header => string.Join(", ", header.Value))
        .FirstOrDefault(value => value != "", "");

    static string Describe(Exception error) => error switch
    {
        _ when error.GetBaseException() is SocketException { SocketErrorCode: SocketError.NetworkUnreachable } => "Network is unreachable",
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError } => "Could not resolve host",
        HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError } => "Cannot connect to host",
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => "No SSL connection: " + error.GetBaseException().Message,
        _ => error.Message,
    };
}

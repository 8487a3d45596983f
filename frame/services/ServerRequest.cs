using System.Net.Sockets;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>A request to the server. In a coroutine, wait for it with <c>yield return request;</c> and then read the response.</summary>
public sealed class ServerRequest
{
    /// <summary>Maximum size of a response in bytes. The records of many years need far less.</summary>
    const long LongestAnswer = 4 << 20;

    readonly GameTime time;
    readonly double latest;
    readonly CancellationTokenSource cancellation = new();
    readonly Task<Answer> sending;
    Answer? answer;

    /// <param name="form">Body of a POST request. If it is null, a GET request is sent.</param>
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

    /// <summary>Error message if the request has failed, otherwise empty.</summary>
    public string Error => IsDone ? answer!.Error : "";

    /// <summary>Whether the server has responded, even if only with an error status.</summary>
    public bool IsAnswered => IsDone && answer!.IsServers;

    /// <summary>The response's cookies with their attributes.</summary>
    public string Cookie => IsDone ? answer!.Cookie : "";

    /// <summary>Returns the response, parsed from JSON. Null if the request has failed or the response doesn't fit the type.</summary>
    public T? Read<T>() where T : class => IsDone && answer!.Error == "" ? Json.Read<T>(answer.Body) : null;

    /// <summary>
    /// Whether the response confirms an upload. Servers confirm it in many ways, even with an empty text. But a web page comes from a
    /// network that asks for a sign-in, not from the server.
    /// </summary>
    public bool IsReceipt
    {
        get
        {
            if (!IsDone || answer!.Error != "") return false;
            var isWebPage = answer.Body.TrimStart().StartsWith('<');
            return !isWebPage && Read<Receipt>() is not { success: false };
        }
    }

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
            return new Answer(Decode(await response.Content.ReadAsByteArrayAsync(cancelled)), CookieOf(response));
        }
        catch (Exception error)
        {
            if (!cancelled.IsCancellationRequested) log.Warning($"[ServerRequest] {(error is HttpRequestException ? error.Message : error)}");
            return new Answer("", Error: Describe(error), IsServers: false);
        }
    }

    /// <summary>Creates the request. Throws if the address doesn't use https, so that nothing is sent unencrypted.</summary>
    internal static HttpRequestMessage Message(string address, HttpContent? form) => address.StartsWith("https://")
        ? new(form == null ? HttpMethod.Get : HttpMethod.Post, address) { Content = form }
        : throw new InvalidOperationException("Malformed URL: it has to start with https://");

    /// <summary>
    /// Decodes UTF-8, even if the header names another character set. Removes byte-order marks, because PHP sends one for each
    /// of its source files that begins with one.
    /// </summary>
    static string Decode(byte[] body) => Encoding.UTF8.GetString(body).Replace("\uFEFF", "");

    /// <summary>Returns the cookies. Some servers send them in a header other than "Set-Cookie".</summary>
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

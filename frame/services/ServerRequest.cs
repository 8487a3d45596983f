using System.Net.Sockets;
using System.Text;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>A request to the server. In a coroutine, wait for it with <c>yield return request;</c> and then read the response.</summary>
public sealed class ServerRequest
{
    /// <summary>Maximum size of a response in bytes. The records of many years need far less.</summary>
    const long MaxResponseSize = 4 << 20;

    readonly GameTime time;

    /// <summary>Value of <see cref="GameTime.RealNow"/> at which the request fails.</summary>
    readonly double deadline;

    readonly CancellationTokenSource cancellation = new();
    readonly Task<Response> sending;

    /// <summary>Null until the request has succeeded, failed or timed out.</summary>
    Response? response;

    /// <param name="form">Body of a POST request. If it is null, a GET request is sent.</param>
    /// <param name="timeout">In seconds.</param>
    internal ServerRequest(HttpMessageInvoker sender, string address, HttpContent? form, string cookie, float timeout, World world)
    {
        time = world.Time;
        deadline = time.RealNow + timeout;
        sending = Send(sender, address, form, cookie, world.Log, cancellation.Token);
    }

    /// <param name="Error">Message if the request has failed, otherwise empty.</param>
    /// <param name="IsFromServer">Whether the server has responded, even if only with an error status.</param>
    sealed record Response(string Body, string Cookie = "", string Error = "", bool IsFromServer = true);

    /// <summary>
    /// Whether the request has succeeded, failed or timed out. Read this in each frame while you wait, because that also cancels the request
    /// after the timeout.
    /// </summary>
    public bool IsDone
    {
        get
        {
            CheckProgress();
            return response != null;
        }
    }

    /// <summary>Error message if the request has failed, otherwise empty.</summary>
    public string Error => IsDone ? response!.Error : "";

    /// <summary>Whether the server has responded, even if only with an error status.</summary>
    public bool IsAnswered => IsDone && response!.IsFromServer;

    /// <summary>The response's cookies with their attributes.</summary>
    public string Cookie => IsDone ? response!.Cookie : "";

    bool HasSucceeded => IsDone && response!.Error == "";

    /// <summary>
    /// Whether the response confirms an upload. Servers confirm it in many ways, even with an empty text. But a web page isn't from the
    /// server: public networks, such as a hotel's, answer each request with their own sign-in page.
    /// </summary>
    public bool ConfirmsUpload
    {
        get
        {
            if (!HasSucceeded) return false;
            var isSignInPage = response!.Body.TrimStart().StartsWith('<');
            var isRefusal = Read<Receipt>() is { success: false };
            return !isSignInPage && !isRefusal;
        }
    }

    /// <summary>The server's response if it has refused the request, otherwise null.</summary>
    internal Refusal? Refusal => Read<Refusal>() is { success: false } refusal ? refusal : null;

    /// <summary>Returns the response, parsed from JSON. Null if the request has failed or the response doesn't fit the type.</summary>
    public T? Read<T>() where T : class => HasSucceeded ? Json.Read<T>(response!.Body) : null;

    public static implicit operator Wait(ServerRequest request) => Wait.While(() => !request.IsDone);

    /// <summary>Stores the response if it has arrived. After the timeout, cancels the request.</summary>
    void CheckProgress()
    {
        if (response != null) return;
        if (sending.IsCompleted)
        {
            response = sending.Result;
        }
        else if (time.RealNow >= deadline)
        {
            response = new Response("", Error: "Request timed out", IsFromServer: false);
            cancellation.Cancel();
        }
    }

    static async Task<Response> Send(
        HttpMessageInvoker sender, string address, HttpContent? form, string cookie, Log log, CancellationToken cancelled)
    {
        try
        {
            using var message = Message(address, form);
            if (cookie != "") message.Headers.TryAddWithoutValidation("Cookie", cookie);
            using var response = await sender.SendAsync(message, cancelled);
            if (!response.IsSuccessStatusCode)
                return new Response("", Error: $"HTTP status {(int)response.StatusCode} {response.StatusCode}");

            await response.Content.LoadIntoBufferAsync(MaxResponseSize, cancelled);
            var body = await response.Content.ReadAsByteArrayAsync(cancelled);
            return new Response(Decode(body), CookieOf(response));
        }
        catch (Exception error)
        {
            if (!cancelled.IsCancellationRequested) log.Warning($"[ServerRequest] {TextForLog(error)}");
            return new Response("", Error: Describe(error), IsFromServer: false);
        }
    }

    /// <summary>Creates the request. Throws if the address doesn't use https, so that nothing is sent unencrypted.</summary>
    internal static HttpRequestMessage Message(string address, HttpContent? form)
    {
        if (!address.StartsWith("https://")) throw new InvalidOperationException("Malformed URL: it has to start with https://");
        var method = form == null ? HttpMethod.Get : HttpMethod.Post;
        return new HttpRequestMessage(method, address) { Content = form };
    }

    /// <summary>
    /// Decodes UTF-8, even if the header names another character set. Removes all byte-order marks. If the source files of a PHP server
    /// begin with such marks, its response contains them too.
    /// </summary>
    static string Decode(byte[] body) => Encoding.UTF8.GetString(body).Replace("\uFEFF", "");

    /// <summary>Returns the cookies in the header "Set-Cookie", or in a similar one, which some servers send instead.</summary>
    static string CookieOf(HttpResponseMessage response)
    {
        var cookieHeaders = response.Headers.Where(header => header.Key.Contains("cookie", StringComparison.OrdinalIgnoreCase));
        var usualHeaderFirst = cookieHeaders.OrderBy(header => header.Key.Equals("Set-Cookie", StringComparison.OrdinalIgnoreCase) ? 0 : 1);
        return usualHeaderFirst
            .Select(header => string.Join(", ", header.Value))
            .FirstOrDefault(value => value != "", "");
    }

    static string TextForLog(Exception error) => error switch
    {
        // .NET's own message doesn't say what is wrong with the certificate.
        HttpRequestException { HttpRequestError: HttpRequestError.SecureConnectionError } => Describe(error),
        // .NET's own message contains the proxy's password.
        HttpRequestException { HttpRequestError: HttpRequestError.ProxyTunnelError } => Describe(error),
        // Network errors are common, so the log needs no stack trace for them.
        HttpRequestException => error.Message,
        _ => error.ToString(),
    };

    /// <summary>Returns an error message that <see cref="TrNetworkManager.Explain"/> can translate.</summary>
    static string Describe(Exception error)
    {
        var cause = error.GetBaseException();
        if (cause is SocketException { SocketErrorCode: SocketError.NetworkUnreachable }) return "Network is unreachable";
        if (error is not HttpRequestException failure) return error.Message;
        return failure.HttpRequestError switch
        {
            HttpRequestError.NameResolutionError => "Could not resolve host",
            HttpRequestError.ConnectionError => "Cannot connect to host",
            HttpRequestError.ProxyTunnelError => "Cannot connect to host: the proxy has refused",
            HttpRequestError.SecureConnectionError => "No SSL connection: " + cause.Message,
            _ => error.Message,
        };
    }
}

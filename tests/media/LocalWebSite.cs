using System.Collections.Concurrent;
using System.Net;
using System.Text;

namespace Whale.Tests.Media;

/// <summary>
/// A web site on this computer. All pages look the same: red at first, blue after a click or after scrolling up, and cyan after scrolling
/// down. The page "/redirect?ADDRESS" leads to that address, and "/file" offers a download.
/// </summary>
sealed class LocalWebSite : IDisposable
{
    /// <summary>Name of the file that the page "/file" offers as a download.</summary>
    public const string DownloadName = "stray.bin";

    const string Page = """
        <body style="background: red"
            onclick="this.style.background = 'blue'"
            onwheel="this.style.background = event.deltaY > 0 ? 'cyan' : 'blue'">
        """;

    readonly HttpListener server;
    readonly Task serving;

    public LocalWebSite()
    {
        var (startedServer, address) = StartServer();
        server = startedServer;
        Address = address;
        serving = Task.Run(Serve);
    }

    /// <summary>Address of the site, with a slash at its end.</summary>
    public string Address { get; }

    /// <summary>Paths of the pages that were requested, such as "/file".</summary>
    public ConcurrentQueue<string> Requests { get; } = new();

    public void Dispose()
    {
        server.Stop();
        serving.Wait();
    }

    static (HttpListener, string) StartServer()
    {
        while (true)
        {
            var server = new HttpListener();
            var address = $"http://localhost:{Random.Shared.Next(20000, 60000)}/";
            server.Prefixes.Add(address);
            try
            {
                server.Start();
                return (server, address);
            }
            catch (HttpListenerException)
            {
                // This port is already in use, so the next iteration tries another one.
            }
        }
    }

    async Task Serve()
    {
        try
        {
            while (true) Answer(await server.GetContextAsync());
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // Stopping the server causes this exception.
        }
    }

    void Answer(HttpListenerContext context)
    {
        var url = context.Request.Url!;
        var path = url.AbsolutePath;
        Requests.Enqueue(path);
        var response = context.Response;
        response.ContentType = "text/html";
        if (path == "/redirect")
        {
            var queryWithoutQuestionMark = url.Query[1..];
            response.Redirect(queryWithoutQuestionMark);
        }
        if (path == "/file") response.Headers["Content-Disposition"] = "attachment; filename=" + DownloadName;
        response.Close(Encoding.UTF8.GetBytes(Page), willBlock: false);
    }
}

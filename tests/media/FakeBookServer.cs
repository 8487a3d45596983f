using System.IO.Pipelines;

namespace Whale.Tests.Media;

/// <summary>Simulates the server from which the app downloads the films of picture books.</summary>
sealed class FakeBookServer
{
    /// <summary>A file of 1000 bytes that begins like a film.</summary>
    public static readonly byte[] Film = [.. "RIFF----AVI "u8, .. new byte[988]];

    /// <summary>IDs of the requested films, in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>Creates the response to the next request. By default, each request gets the <see cref="Film"/>.</summary>
    public Func<HttpResponseMessage> Respond { get; set; } = () => ResponseWith(Film);

    /// <summary>Returns a response with this file.</summary>
    /// <param name="announcedLength">Length that the response promises. By default, it is that of the file.</param>
    public static HttpResponseMessage ResponseWith(byte[] file, int? announcedLength = null) =>
        ResponseWith(new MemoryStream(file), announcedLength ?? file.Length);

    public static HttpResponseMessage ResponseWith(Stream file, long announcedLength) =>
        new() { Content = new StreamContent(file) { Headers = { ContentLength = announcedLength } } };

    /// <summary>Returns a stream to which the test can write the next film piece by piece.</summary>
    public Stream SendPieceByPiece()
    {
        var pipe = new Pipe();
        var response = ResponseWith(pipe.Reader.AsStream(), Film.Length);
        Respond = () => response;
        return pipe.Writer.AsStream();
    }

    /// <summary>Called by the app instead of a real request.</summary>
    public async Task<HttpResponseMessage> Request(string videoId, string serverFileName, CancellationToken cancelled)
    {
        Requests.Add(videoId);
        // Reads the property now, because the test may set the next response before this method continues.
        var createResponse = Respond;
        await Task.Yield(); // Like a real server, this one responds later.
        return createResponse();
    }
}

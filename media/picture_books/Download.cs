using System.Net;
using System.Net.Sockets;
using Whale.Engine.Storage;

namespace Whale.Media.PictureBooks;

/// <summary>
/// Downloads a film on a background thread. The data goes into a temporary file, which is renamed when the film is complete. A lost
/// connection or a crash therefore never leaves half a film.
/// </summary>
sealed class Download
{
    /// <summary>Number of bytes that are copied at a time.</summary>
    const int BlockSize = 1 << 16;

    /// <summary>Maximum size of a film in bytes, so that a faulty server can't fill the disk.</summary>
    const long MaxSize = 200 << 20;

    /// <summary>Extension of the file until it is complete.</summary>
    const string UnfinishedExtension = ".tmp";

    const string TooLargeError = "下载的文件太大";
    public const string ConnectionError = "网络连接失败，请检查网络";

    readonly CancellationTokenSource cancellation = new();

    /// <summary>Returns an error message, or an empty string if the download has succeeded.</summary>
    readonly Task<string> downloading;

    readonly Log log;

    /// <param name="path">Path of the finished film.</param>
    /// <param name="previousDownload">A finished or cancelled download. The new one waits until its file is closed.</param>
    public Download(VideoRequest requestFilm, HbVideoData video, string path, Download? previousDownload, Log log)
    {
        Video = video;
        this.log = log;
        var pendingResponse = SendRequest(requestFilm, video); // not in the task, because it must run on the game's thread
        downloading = Task.Run(async () =>
        {
            if (previousDownload != null) await previousDownload.downloading;
            return await Save(pendingResponse, path);
        });
    }

    public HbVideoData Video { get; }

    /// <summary>Progress of the download, from 0 to 1.</summary>
    public float Progress { get; private set; }

    public bool IsDone => downloading.IsCompleted;

    /// <summary>Error message if the download failed, otherwise empty. Blocks until the download has ended.</summary>
    public string Fault => downloading.Result;

    public void Cancel() => cancellation.Cancel();

    // An async method, so that an exception of the request ends up in the task instead of the constructor.
    async Task<HttpResponseMessage> SendRequest(VideoRequest requestFilm, HbVideoData video) =>
        await requestFilm(video.videoId, video.serverFileName, cancellation.Token);

    async Task<string> Save(Task<HttpResponseMessage> pendingResponse, string path)
    {
        var unfinishedPath = path + UnfinishedExtension;
        try
        {
            using var response = await pendingResponse;
            if (!response.IsSuccessStatusCode) return Explain(response.StatusCode);
            var announcedLength = response.Content.Headers.ContentLength;
            if (announcedLength > MaxSize) return TooLargeError;
            await using (var file = File.Create(unfinishedPath))
            {
                await Copy(response.Content, file);
                if (file.Length > MaxSize) return TooLargeError;
                if (file.Length == 0) return "下载的文件为空";
                if (file.Length < announcedLength) return "下载的文件不完整";
                if (!IsFilm(file)) return "下载的文件不是视频";
                file.Flush(flushToDisk: true);
            }
            cancellation.Token.ThrowIfCancellationRequested();
            File.Move(unfinishedPath, path, overwrite: true);
            return "";
        }
        catch (Exception error)
        {
            if (!cancellation.IsCancellationRequested) log.Warning($"[Download] {error}");
            return Explain(error);
        }
        finally
        {
            TryDelete(unfinishedPath); // A complete film has been moved away from this path.
        }
    }

    /// <summary>Copies the film to the file, and stops if it is too large.</summary>
    async Task Copy(HttpContent content, FileStream file)
    {
        // If the server doesn't announce the length, the progress stays at 0.
        var announcedLength = content.Headers.ContentLength ?? long.MaxValue;
        var block = new byte[BlockSize];
        await using var film = await content.ReadAsStreamAsync(cancellation.Token);
        while (file.Length <= MaxSize)
        {
            var readBytes = await film.ReadAsync(block, cancellation.Token);
            if (readBytes == 0) return;
            await file.WriteAsync(block.AsMemory(0, readBytes), cancellation.Token);
            Progress = (float)file.Length / announcedLength;
        }
    }

    /// <summary>Whether a file begins like an MP4, AVI or Matroska film. The server may have sent an error page instead.</summary>
    static bool IsFilm(FileStream file)
    {
        Span<byte> head = stackalloc byte[12];
        file.Position = 0;
        var readBytes = file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        if (readBytes < head.Length) return false;
        var isMp4 = head[4..8].SequenceEqual("ftyp"u8);
        var isAvi = head[8..].SequenceEqual("AVI "u8);
        var isMatroska = head.StartsWith((ReadOnlySpan<byte>)[0x1A, 0x45, 0xDF, 0xA3]);
        return isMp4 || isAvi || isMatroska;
    }

    /// <summary>Deletes incomplete downloads that a crash has left behind.</summary>
    public static void DeleteUnfinished(string folder)
    {
        foreach (var file in Directory.GetFiles(folder, "*" + UnfinishedExtension)) TryDelete(file);
    }

    /// <summary>Deletes a file, or returns false. An incomplete download can stay, because the next one overwrites it.</summary>
    public static bool TryDelete(string file)
    {
        try
        {
            File.Delete(file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    static string Explain(HttpStatusCode status) => status switch
    {
        HttpStatusCode.Forbidden => "访问被拒绝（Token无效或过期）",
        HttpStatusCode.NotFound => "视频文件不存在",
        _ => $"服务器错误 ({(int)status})",
    };

    static string Explain(Exception error) => error switch
    {
        HttpRequestException or HttpIOException => ConnectionError,
        _ when error.GetBaseException() is SocketException => ConnectionError,
        IOException or UnauthorizedAccessException => $"保存文件失败: {error.Message}",
        _ => error.Message,
    };
}

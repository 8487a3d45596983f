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
    const int BlockSize = 1 << 16;

    /// <summary>Maximum size of a film in bytes, so that a faulty server can't fill the disk.</summary>
    const long MaxSize = 200 << 20;

    const string Unfinished = ".tmp";
    const string TooLong = "下载的文件太大";

    readonly CancellationTokenSource cancellation = new();
    readonly Task<string> work;
    readonly Log log;

    /// <param name="earlier">Cancelled download whose file has to be closed first.</param>
    public Download(VideoRequest request, HbVideoData video, string path, Download? earlier, Log log)
    {
        (Video, this.log) = (video, log);
        var answer = Ask(request, video);
        work = Task.Run(async () =>
        {
            if (earlier != null) await earlier.work;
            return await Save(answer, path);
        });
    }

    public HbVideoData Video { get; }

    /// <summary>Progress of the download, from 0 to 1.</summary>
    public float Progress { get; private set; }

    public bool IsDone => work.IsCompleted;

    /// <summary>Error message if the download failed, otherwise empty. Blocks until the download has ended.</summary>
    public string Fault => work.Result;

    public void Cancel() => cancellation.Cancel();

    async Task<HttpResponseMessage> Ask(VideoRequest request, HbVideoData video) =>
        await request(video.videoId, video.serverFileName, cancellation.Token);

    async Task<string> Save(Task<HttpResponseMessage> answer, string path)
    {
        var fresh = path + Unfinished;
        try
        {
            using var response = await answer;
            if (!response.IsSuccessStatusCode) return Explain(response.StatusCode);
            if (response.Content.Headers.ContentLength > MaxSize) return TooLong;
            await using (var file = File.Create(fresh))
            {
                await Copy(response.Content, file);
                if (file.Length > MaxSize) return TooLong;
                if (file.Length == 0) return "下载的文件为空";
                if (file.Length < response.Content.Headers.ContentLength) return "下载的文件不完整";
                if (!IsFilm(file)) return "下载的文件不是视频";
                file.Flush(flushToDisk: true);
            }
            cancellation.Token.ThrowIfCancellationRequested();
            File.Move(fresh, path, overwrite: true);
            return "";
        }
        catch (Exception error)
        {
            if (!cancellation.IsCancellationRequested) log.Warning($"[Download] {error}");
            return Explain(error);
        }
        finally
        {
            TryDelete(fresh);
        }
    }

    async Task Copy(HttpContent content, FileStream file)
    {
        var (length, block) = (content.Headers.ContentLength ?? long.MaxValue, new byte[BlockSize]);
        await using var film = await content.ReadAsStreamAsync(cancellation.Token);
        while (file.Length <= MaxSize && await film.ReadAsync(block, cancellation.Token) is > 0 and var read)
        {
            await file.WriteAsync(block.AsMemory(0, read), cancellation.Token);
            Progress = (float)file.Length / length;
        }
    }

    /// <summary>Whether a file begins like an MP4, AVI or Matroska film. The server may have sent an error page instead.</summary>
    static bool IsFilm(FileStream file)
    {
        Span<byte> head = stackalloc byte[12];
        file.Position = 0;
        return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length
            && (head[4..8].SequenceEqual("ftyp"u8) || head[8..].SequenceEqual("AVI "u8) || head.StartsWith((ReadOnlySpan<byte>)[0x1A, 0x45, 0xDF, 0xA3]));
    }

    /// <summary>Deletes incomplete downloads that a crash has left behind.</summary>
    public static void DeleteUnfinished(string folder)
    {
        foreach (var file in Directory.GetFiles(folder, "*" + Unfinished)) TryDelete(file);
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
        HttpRequestException or HttpIOException => "网络连接失败，请检查网络",
        _ when error.GetBaseException() is SocketException => "网络连接失败，请检查网络",
        IOException or UnauthorizedAccessException => $"保存文件失败: {error.Message}",
        _ => error.Message,
    };
}

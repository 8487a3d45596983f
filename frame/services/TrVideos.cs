namespace Whale.Frame;

/// <summary>Requests videos from the training server. Scenes in other projects receive <see cref="Request"/> as a delegate.</summary>
public static class TrVideos
{
    const string VIDEO_API_PATH = "didizo/get_video.php";

    /// <summary>Requests a video. Returns as soon as the headers have arrived, so that the video can be streamed.</summary>
    public static Task<HttpResponseMessage> Request(string videoId, string serverFileName, CancellationToken cancelled)
    {
        // Creates the services Api and Server, because a scene that runs on its own, without "MainScene", doesn't have them yet.
        MakeIfMissing<TrAPIConfig>();
        MakeIfMissing<TrNetworkManager>();
        return Server.Open(GetVideoDownloadUrl(videoId, serverFileName), cancelled);
    }

    static string GetVideoDownloadUrl(string videoId, string serverFileName)
    {
        if (Api.VideoSecret == "")
        {
            throw new InvalidOperationException("The secret for the server's films is missing. "
                + $"Add {TrAPIConfig.VideoSecretSetting} to the settings, as docs/frame.md explains.");
        }

        var now = Server.World.Clock.GetUtcNow().ToUnixTimeSeconds();
        var token = VideoToken.GenerateToken(videoId, now, Api.VideoSecret);
        var id = Uri.EscapeDataString(videoId);
        var file = Uri.EscapeDataString(serverFileName);
        return Api.GetApiUrl($"{VIDEO_API_PATH}?id={id}&file={file}&token={token}");
    }
}

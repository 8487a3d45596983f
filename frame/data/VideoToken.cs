using System.Security.Cryptography;
using System.Text;

namespace Whale.Frame;

/// <summary>
/// Creates and checks the tokens for video downloads. A token proves that the app knows the secret that it shares with the server.
/// </summary>
static class VideoToken
{
    public const int TOKEN_EXPIRE_SECONDS = 300;

    /// <summary>
    /// Returns a token such as "1780272000_5d41...": the time, an underscore, and the hash of the video's id, the time and the secret.
    /// </summary>
    /// <param name="time">Unix time in seconds.</param>
    public static string GenerateToken(string videoId, long time, string secret)
    {
        var signedText = $"{videoId}{time}{secret}";
        var hash = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signedText)));
        return $"{time}_{hash}";
    }

    /// <param name="now">Unix time in seconds.</param>
    public static bool IsValid(string token, string videoId, long now, string secret)
    {
        var hasTime = long.TryParse(token.Split('_')[0], out var time);
        if (!hasTime) return false;
        // The clocks of the app and the server may differ, so a token can also come from the future.
        var isExpired = Math.Abs(now - time) > TOKEN_EXPIRE_SECONDS;
        return !isExpired && token == GenerateToken(videoId, time, secret);
    }
}

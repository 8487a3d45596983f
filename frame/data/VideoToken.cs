using System.Security.Cryptography;
using System.Text;

namespace Whale.Frame;

/// <summary>
/// Creates and checks the tokens for video downloads. A token proves that the app knows the secret that it shares with the server.
/// </summary>
static class VideoToken
{
    public const int TOKEN_EXPIRE_SECONDS = 300;

    /// <param name="time">Unix time in seconds.</param>
    public static string GenerateToken(string videoId, long time, string secret)
    {
        var digest = MD5.HashData(Encoding.UTF8.GetBytes(string.Create(null, $"{videoId}{time}{secret}")));
        return string.Create(null, $"{time}_{Convert.ToHexStringLower(digest)}");
    }

    public static bool IsValid(string token, string videoId, long now, string secret) =>
        long.TryParse(token.Split('_')[0], out var time)
        && Math.Abs(now - time) <= TOKEN_EXPIRE_SECONDS
        && token == GenerateToken(videoId, time, secret);
}

using System.Security.Cryptography;
using System.Text;

namespace Whale.Frame;

/// <summary>Training time in the current game. It is saved every few seconds, so that a crash loses almost none of it.</summary>
sealed class TrainingSession
{
    public Guid Id = Guid.NewGuid();

    public int UserId;

    /// <summary>Title of the game.</summary>
    public string ProjectName = "";

    /// <summary>Title of the game's category.</summary>
    public string TrainingType = "";

    /// <summary>Date on which the game was last played, in Beijing time.</summary>
    public string Day = "";

    public double Seconds;

    /// <summary>Key of the category whose daily time limit applies to this game, or empty.</summary>
    public string PanelKey = "";

    /// <summary>Seconds that count against this time limit. The game can continue after the category's time has run out.</summary>
    public double PanelSeconds;

    /// <summary>
    /// Returns the same id each time for an upload of this session. While the disk is full, the app can't save that it has recorded the
    /// session, so the next start records it again. The server then ignores the second upload, because it knows the id.
    /// </summary>
    /// <param name="content">The game or the category whose minutes are uploaded.</param>
    public string UploadIdFor(string content)
    {
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes($"{Id} {content}"));
        const int guidSize = 16;
        return new Guid(hash.AsSpan(0, guidSize)).ToString();
    }
}

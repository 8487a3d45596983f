namespace Whale.Media.VideoPlayer;

/// <summary>
/// The start page's button for online films. While the catalogue is empty, the button is small and pale, so that children choose the films
/// on the computer.
/// </summary>
sealed class WebStand : Component
{
    const float Smaller = 0.7f, Paler = 0.5f;

    public required BfGameManager Manager { get; init; }

    protected override void OnEnable()
    {
        Manager.ReadOnlineVideos(isAskedFor: false);
        var isEmpty = Manager.onlineVideos.videos.Length == 0;
        Node.Zoom = isEmpty ? Smaller : 1;
        Node.GetOrAdd<Group>().Alpha = isEmpty ? Paler : 1;
    }
}

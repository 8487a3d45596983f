namespace Whale.Media.VideoPlayer;

/// <summary>
/// The screen that leads to the films on the web. While the catalogue is empty, it is small and pale, so that children choose the other
/// one.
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

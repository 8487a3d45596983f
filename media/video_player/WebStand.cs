namespace Whale.Media.VideoPlayer;

/// <summary>Button for online films, small and pale while the catalogue is empty.</summary>
sealed class WebStand : Component
{
    const float Smaller = 0.7f, Paler = 0.5f;

    public required BfGameManager Manager { get; init; }

    protected override void OnEnable()
    {
        Manager.ReadOnlineVideos(isAskedFor: false);
        var isEmpty = Manager.onlineVideos.videos.Length == 0;
        Node.UniformScale = isEmpty ? Smaller : 1;
        Node.GetOrAdd<Group>().Alpha = isEmpty ? Paler : 1;
    }
}

namespace Whale.Media.VideoPlayer;

/// <summary>Button for online films, small and pale while the catalogue is empty.</summary>
sealed class WebStand : Component
{
    const float EmptyScale = 0.7f;
    const float EmptyOpacity = 0.5f;

    public required BfGameManager Manager { get; init; }

    protected override void OnEnable()
    {
        Manager.ReadOnlineVideos(createsMissingFile: false);
        var isEmpty = Manager.onlineVideos.videos.Length == 0;
        Node.UniformScale = isEmpty ? EmptyScale : 1;
        Node.GetOrAdd<FadeGroup>().Alpha = isEmpty ? EmptyOpacity : 1;
    }
}

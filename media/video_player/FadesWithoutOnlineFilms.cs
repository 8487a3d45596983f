namespace Whale.Media.VideoPlayer;

/// <summary>Makes the stand with the online films small and pale while their catalogue is empty.</summary>
sealed class FadesWithoutOnlineFilms : Component
{
    const float EmptyScale = 0.7f;
    const float EmptyOpacity = 0.5f;

    public required BfGameManager Manager { get; init; }

    protected override void OnEnable()
    {
        Manager.ReadCatalogueFile(createsMissingFile: false);
        var isEmpty = Manager.onlineVideos.videos.Length == 0;
        Node.UniformScale = isEmpty ? EmptyScale : 1;
        Node.GetOrAdd<FadeGroup>().Alpha = isEmpty ? EmptyOpacity : 1;
    }
}

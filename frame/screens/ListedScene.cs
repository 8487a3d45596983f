namespace Whale.Frame;

/// <summary>A scene with what a player sees of it before it is opened.</summary>
/// <param name="Title">Also the project name in the records of the training.</param>
/// <param name="Icon">The picture on its button.</param>
/// <param name="Category">The training category that shows it, or "-".</param>
public sealed record ListedScene(string Name, string Title, string Icon, string Category, string Game, Func<Scene> Make)
    : SceneEntry(Name, Game, Make);

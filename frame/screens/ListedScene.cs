namespace Whale.Frame;

/// <summary>A scene in the app's catalogue, with what a player sees of it before it opens.</summary>
/// <param name="Title">Also the name of the game in the training records.</param>
/// <param name="Icon">The picture on its button.</param>
/// <param name="Category">Title of the training category that contains it, or "-".</param>
public sealed record ListedScene(string Name, string Title, string Icon, string Category, string Game, Func<Scene> Make)
    : SceneEntry(Name, Game, Make);

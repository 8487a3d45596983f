namespace Whale.App;

/// <summary>A scene with what a player reads about it.</summary>
/// <param name="Category">The training category that shows it, or "-".</param>
sealed record ListedScene(string Name, string Title, string Category, string Game, Func<Scene> Make) : SceneEntry(Name, Game, Make);

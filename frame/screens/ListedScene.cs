namespace Whale.Frame;

/// <summary>A scene in the app's catalogue, with its title and icon for the main screen.</summary>
/// <param name="Title">Also the name of the game in the training records.</param>
/// <param name="Emoji">Name of the emoji on the scene's button.</param>
/// <param name="Category">Title of the training category that contains the scene, or <see cref="NotOnMainScreen"/>.</param>
public sealed record ListedScene(string Name, string Title, string Emoji, string Category, string Game, Func<Scene> Create)
    : SceneEntry(Name, Game, Create)
{
    public const string NotOnMainScreen = "-";

    /// <summary>Returns the picture on the scene's button. By default, it is the emoji.</summary>
    public Func<Art> Picture { get; init; } = () => Art.Emoji(Emoji);

    /// <summary>Changes the settings of the back button over this game, for example to ask children to stay for longer.</summary>
    public Action<TrReturnButton>? SetUpReturnButton { get; init; }

    public bool IsOnMainScreen => Category != NotOnMainScreen;
}

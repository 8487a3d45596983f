namespace Whale.Engine;

/// <summary>An entry in the app's list of scenes.</summary>
/// <param name="Name">The name that <see cref="World.Load"/> takes.</param>
/// <param name="Game">
/// The game that the scene belongs to. Scenes of the same game share their settings and the nodes of <see cref="Node.KeepInGame"/>.
/// </param>
public record SceneEntry(string Name, string Game, Func<Scene> Create);

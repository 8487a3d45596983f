namespace Whale.Engine;

/// <summary>A scene as the app knows it before it is opened.</summary>
/// <param name="Name">What scenes are loaded by.</param>
/// <param name="Game">The game that it belongs to; scenes of one game share what it keeps.</param>
public record SceneEntry(string Name, string Game, Func<Scene> Create);

namespace Whale.Kit;

/// <summary>
/// A component with progress that is lost when the player leaves the scene, such as a round or a drawing. The back button asks for
/// confirmation first.
/// </summary>
public interface IUnsavedProgress
{
    bool HasUnsavedProgress { get; }
}

namespace Whale.Kit;

/// <summary>
/// Something that is lost when the player leaves, such as a round or a drawing. The back button then asks for confirmation.
/// </summary>
public interface IUnsavedProgress
{
    bool HasUnsavedProgress { get; }
}

namespace Whale.Engine;

/// <summary>
/// Something that a child trains with by only watching it, such as a film. While it moves, the daily training time runs without any input,
/// for at most half an hour.
/// </summary>
public interface IWatched
{
    bool IsMoving { get; }
}

namespace Whale.Kit;

/// <summary>Something that a step back may throw away, such as a round or a drawing. The way back asks before it does.</summary>
public interface IUnsavedProgress
{
    bool HasUnsavedProgress { get; }
}

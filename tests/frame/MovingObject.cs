namespace Whale.Tests.Frame;

/// <summary>Something that a child only watches, so that the training time runs without any input.</summary>
sealed class MovingObject : Component, IWatched
{
    public bool IsMoving => true;
}

namespace Whale.Tests.Puzzles;

/// <summary>How a child goes about a level.</summary>
enum PlayStyle
{
    /// <summary>It does what tempts most, takes a little back when it is stuck, and forgets what came of it.</summary>
    Hasty,

    /// <summary>It tries this and that, begins anew when it is stuck, and never repeats what led nowhere.</summary>
    Curious,
}

namespace Whale.Tests.Puzzles;

/// <summary>How a child approaches a level.</summary>
enum PlayStyle
{
    /// <summary>Makes the most tempting move and undoes a few moves when stuck, but may repeat a mistake.</summary>
    Hasty,

    /// <summary>Tries different moves, starts over when stuck, and never repeats a dead end.</summary>
    Curious,
}

namespace Whale.TapGames.Pins;

enum PinState
{
    /// <summary>The pin hasn't been fired yet.</summary>
    Waiting,

    Flying,

    /// <summary>The pin has just reached the disc, but physics may still report that it has touched another pin.</summary>
    Settling,

    /// <summary>The pin sticks in the disc for good, or has touched another pin.</summary>
    Done,
}

namespace Whale.Engine;

/// <summary>The part of the app that reacts to a press. <see cref="PressRules"/> decides this when the finger comes down.</summary>
enum PressReceiver
{
    /// <summary>The game and its UI.</summary>
    Game,

    /// <summary>Only the canvas under the finger, because it has <see cref="Canvas.HidesPressesFromGame"/>.</summary>
    OnlyUI,

    /// <summary>
    /// Only the window, which the press has brought back to the front. In the game, this press could end the round. If the finger stays
    /// down, the game gets the press after all, half a second later.
    /// </summary>
    Window,

    /// <summary>
    /// Nobody, because the press was meant for something else: for a button that has disappeared, or for the game under a button that has
    /// just appeared.
    /// </summary>
    Nobody,
}

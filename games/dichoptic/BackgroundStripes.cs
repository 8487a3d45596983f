using Whale.Vision.Gratings;

namespace Whale.Dichoptic;

/// <summary>Stripes behind a game. They train the child's eye during the game.</summary>
static class BackgroundStripes
{
    /// <summary>
    /// Adds a page to the scene on which the child first chooses wide or narrow stripes. A button in the upper left corner opens this page
    /// again.
    /// </summary>
    public static void LetChildChoose()
    {
        var choice = Backgrounds.AddChoiceOfStripes();
        var reopenButton = choice.tuichuButton; // The name means that this button leaves the current background, not the game.
        reopenButton.At(Anchor.TopLeft);
    }
}

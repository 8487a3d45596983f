using Whale.Vision.Gratings;

namespace Whale.Dichoptic;

static class ChoiceOfStripes
{
    /// <summary>
    /// Adds a page on which the child first chooses the stripes behind the game, and a button in the upper left corner that opens this page
    /// again.
    /// </summary>
    public static void Add()
    {
        var choice = Backgrounds.AddChoiceOfStripes();
        var reopenButton = choice.tuichuButton; // The name means that this button leaves the current background, not the game.
        reopenButton.At(Anchor.TopLeft);
    }
}

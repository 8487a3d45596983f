using Whale.PlacementPuzzles.Seesaw;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SeesawTests
{
    /// <summary>Seconds from an answer until the next animals are in place.</summary>
    const float NextTurn = 2.6f;

    readonly Play play = Play.Open(new SeesawScene());
    Node? answered;

    internal GameTrial GameTrial => new(play.Tap("开始"), TapHeavier, () => play.World.FindNode("Confetti") ? 1 : 0);

    KsGameManager Game => play.Get<KsGameManager>();
    KsUIManager Screens => play.Get<KsUIManager>();
    int Left => Game.seeSawController.leftPlatform.Children.Count();
    int Right => Game.seeSawController.rightPlatform.Children.Count();

    [Fact]
    public void The_side_with_more_animals_goes_down_and_is_the_right_answer()
    {
        play.Tap("开始").Wait(0.6f);
        for (var turn = 0; turn < 18; turn++)
        {
            Assert.InRange(Left, 1, 4);
            Assert.InRange(Right, 1, 4);
            Assert.NotEqual(Left, Right);
            Assert.Equal(PictureOn(Screens.leftAnimalButton.Node), PictureOn(Game.seeSawController.leftPlatform));
            Assert.Equal(PictureOn(Screens.rightAnimalButton.Node), PictureOn(Game.seeSawController.rightPlatform));
            Assert.NotEqual(PictureOn(Screens.leftAnimalButton.Node), PictureOn(Screens.rightAnimalButton.Node));
            var (heavy, light) = Left > Right ? (Screens.leftAnimalButton, Screens.rightAnimalButton) : (Screens.rightAnimalButton, Screens.leftAnimalButton);
            var isRight = turn % 3 > 0;

            play.Tap(isRight ? heavy : light).Tap(light).Wait(1);
            Assert.Equal((isRight, !isRight), (Sees(Screens.successImage), Sees(Screens.failImage)));
            Assert.Equal(isRight ? null : heavy.Node, play.World.Find<GuideHand>()?.Target);
            Assert.Equal(Left > Right ? 12 : 348, Game.seeSawController.beam.LocalAngle, 2f);
            if (!isRight && turn % 2 == 0)
            {
                play.Tap(heavy);
                Assert.False(Sees(Screens.failImage) || play.World.Find<GuideHand>());
            }
            play.Wait(NextTurn - 1);
        }
    }

    [Fact]
    public void Tapping_the_same_animal_repeatedly_doesnt_win() => Assert.True(BlindPlayerList.IsBeaten("button 1 hammered", "Seesaw"));

    [Fact]
    public void A_tap_before_the_animals_are_in_place_is_no_answer()
    {
        play.Tap("开始").Tap(Screens.leftAnimalButton).Tap(Screens.rightAnimalButton).Wait(0.6f);
        Assert.True(Left > 0);
        Assert.False(Sees(Screens.successImage) || Sees(Screens.failImage));
    }

    [Fact]
    public void The_back_key_ends_the_turn_and_the_next_one_is_new()
    {
        play.Tap("开始").Wait(1).Tap(Screens.leftAnimalButton).Tap(Key.Escape).Wait(NextTurn);
        Assert.Contains("开始", play.Texts);
        Assert.Equal((0, 0), (Left, Right));

        play.Tap("开始").Wait(0.6f).Tap(Screens.leftAnimalButton).Tap(Key.Escape).Tap("开始");
        Assert.False(Sees(Screens.successImage) || Sees(Screens.failImage));
        Assert.Equal(0, Game.seeSawController.beam.Rotation.Z, 0.01f);
        play.Wait(0.6f);
        Assert.True(Left > 0);
    }

    void TapHeavier(SimulatedChild child)
    {
        var animals = Game.seeSawController.leftPlatform.Children.FirstOrDefault();
        if (Sees(Screens.successImage) || Sees(Screens.failImage)) answered = animals;
        if (animals && animals != answered) child.Tap(Left > Right ? Screens.leftAnimalButton : Screens.rightAnimalButton);
    }

    bool Sees(Art art) => play.World.FindAll<Picture>().Any(picture => picture.Art == art);

    static Art? PictureOn(Node holder) => holder.GetInChildren<Picture>()?.Art;
}

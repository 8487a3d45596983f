using Whale.PlacementPuzzles.Seesaw;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class SeesawTests
{
    /// <summary>Seconds from the start until the first animals are in place and the child can have counted them.</summary>
    const float SecondsToFirstTurn = 1.3f;

    /// <summary>Seconds from an answer until the next animals are in place and the child can have counted them.</summary>
    const float SecondsToNextTurn = 3.3f;

    readonly Play play = Play.Open(new SeesawScene());

    KsGameManager Game => play.Get<KsGameManager>();
    KsUIManager Screens => play.Get<KsUIManager>();
    KsSeeSawController Seesaw => Game.seeSawController;
    int LeftCount => Seesaw.leftPlatform.Children.Count();
    int RightCount => Seesaw.rightPlatform.Children.Count();
    Button HeavierButton => LeftCount > RightCount ? Screens.leftAnimalButton : Screens.rightAnimalButton;
    Button LighterButton => LeftCount > RightCount ? Screens.rightAnimalButton : Screens.leftAnimalButton;
    bool IsPraised => IsVisible(Screens.successImage);
    bool IsCorrected => IsVisible(Screens.failImage);

    [Fact]
    public void The_side_with_more_animals_goes_down_and_is_the_right_answer()
    {
        play.Tap("开始").Wait(SecondsToFirstTurn);
        for (var turn = 0; turn < 12; turn++)
        {
            Assert.InRange(LeftCount, 1, 4);
            Assert.InRange(RightCount, 1, 4);
            Assert.NotEqual(LeftCount, RightCount);
            AssertButtonsShowAnimals();

            play.Tap(HeavierButton);
            play.Tap(LighterButton); // has no effect, because the child has already answered
            play.Wait(1);
            Assert.True(IsPraised);
            Assert.False(IsCorrected);
            Assert.Null(play.World.Find<GuideHand>());
            AssertHeavierSideIsDown();
            play.Wait(SecondsToNextTurn - 1);
        }
    }

    [Fact]
    public void A_tap_on_an_animal_on_the_seesaw_only_shows_its_button()
    {
        play.Tap("开始").Wait(SecondsToFirstTurn + 1);
        play.Tap(Seesaw.rightPlatform.Children.Last()).Wait(0.05f);
        Assert.True(Screens.rightAnimalButton.Node.EffectScale > 1.05f);
        AssertNoAnswer();
    }

    void AssertButtonsShowAnimals()
    {
        var leftAnimal = PictureOn(Screens.leftAnimalButton.Node);
        var rightAnimal = PictureOn(Screens.rightAnimalButton.Node);
        Assert.Equal(leftAnimal, PictureOn(Seesaw.leftPlatform));
        Assert.Equal(rightAnimal, PictureOn(Seesaw.rightPlatform));
        Assert.NotEqual(leftAnimal, rightAnimal);
    }

    void AssertHeavierSideIsDown()
    {
        // The beam tilts by 12 degrees. To the right, that is 360 - 12.
        var expectedAngle = LeftCount > RightCount ? 12 : 348;
        Assert.Equal(expectedAngle, Seesaw.beam.LocalAngle, 2f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_wrong_answer_the_guide_hand_points_to_the_right_one(bool correctsMistake)
    {
        play.Tap("开始").Wait(SecondsToFirstTurn);
        for (var turn = 0; turn < 3; turn++)
        {
            play.Tap(LighterButton).Wait(1);
            Assert.False(IsPraised);
            Assert.True(IsCorrected);
            Assert.Equal(HeavierButton.Node, play.Get<GuideHand>().Target);
            AssertHeavierSideIsDown();

            if (correctsMistake)
            {
                play.Tap(HeavierButton);
                Assert.False(IsCorrected);
                Assert.Null(play.World.Find<GuideHand>());
            }
            play.Wait(SecondsToNextTurn - 1);
        }
    }

    [Fact]
    public void A_correction_that_comes_too_late_is_no_answer_to_the_next_question()
    {
        play.Tap("开始").Wait(SecondsToFirstTurn);
        play.Tap(LighterButton).Wait(2.6f); // The next animals have just appeared.
        Assert.True(LeftCount > 0);
        play.Tap(LighterButton);
        AssertNoAnswer();
    }

    [Fact]
    public void Tapping_the_same_animal_repeatedly_doesnt_win() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Seesaw", againstBlindPlayer: "button 1 hammered");

    [Fact]
    public void A_tap_before_the_animals_are_in_place_is_no_answer()
    {
        play.Tap("开始").Tap(Screens.leftAnimalButton).Tap(Screens.rightAnimalButton);
        play.Wait(SecondsToFirstTurn);
        Assert.True(LeftCount > 0);
        AssertNoAnswer();
    }

    void AssertNoAnswer()
    {
        Assert.False(IsPraised);
        Assert.False(IsCorrected);
    }

    [Fact]
    public void The_back_key_removes_the_animals()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Screens.leftAnimalButton).Tap(Key.Escape).Wait(SecondsToNextTurn);
        Assert.Contains("开始", play.Texts);
        Assert.Equal(0, LeftCount);
        Assert.Equal(0, RightCount);
    }

    [Fact]
    public void After_the_back_key_the_game_starts_with_a_new_question()
    {
        play.Tap("开始").Wait(SecondsToFirstTurn);
        play.Tap(Screens.leftAnimalButton).Tap(Key.Escape).Tap("开始");
        AssertNoAnswer();
        Assert.Equal(0, Seesaw.beam.LocalAngle, 1f);
        play.Wait(SecondsToFirstTurn);
        Assert.True(LeftCount > 0);
    }

    bool IsVisible(Art art) => play.World.FindAll<Picture>().Any(picture => picture.Art == art);

    static Art? PictureOn(Node holder) => holder.GetInChildren<Picture>()?.Art;

    /// <summary>The game has no points. The child has succeeded when all flowers are open and confetti falls.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: TapHeavierSide, Score: () => play.World.FindNode("Confetti") ? 1 : 0);

    /// <summary>The last question that was answered, given by its first animal on the left. Each question has new animals.</summary>
    Node? answeredQuestion;

    /// <summary>Answers each question once.</summary>
    void TapHeavierSide(SimulatedChild child)
    {
        var question = Seesaw.leftPlatform.Children.FirstOrDefault();
        var isJudged = IsPraised || IsCorrected; // The game judges an answer at once.
        if (isJudged) answeredQuestion = question;
        if (question && question != answeredQuestion) child.Tap(HeavierButton);
    }
}

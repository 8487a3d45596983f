using Whale.PlacementPuzzles.FindPictures;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class FindPicturesTests
{
    /// <summary>Seconds from the last find of a level until the next sheet is shown.</summary>
    const float SecondsToNextSheet = 3.6f;

    /// <summary>The button that chooses the easiest stripes for the background.</summary>
    const string EasyStripes = "简单";

    /// <summary>The sheet appears 2 s after the tap on 开始 (start).</summary>
    readonly Play play = Play.Open(new FindPicturesScene()).Tap(EasyStripes).Wait(0.5f).Tap("开始").Wait(2.5f);

    List<FiPicture> Pictures => play.World.FindAll<FiPicture>();
    List<FiPicture> WantedPictures => Pictures.FindAll(picture => picture.isTarget && !picture.isFound);

    [Fact]
    public void A_child_finds_all_pictures_in_each_level()
    {
        (int Level, int Pictures, int Targets, int Size)[] levels =
        [
            (1, 12, 3, 168), (2, 14, 4, 157), (3, 16, 5, 146), (4, 18, 6, 135),
            (5, 20, 6, 124), (6, 20, 6, 113), (7, 20, 6, 112), (8, 20, 6, 112),
        ];
        var child = new SimulatedChild(play);
        foreach (var level in levels)
        {
            Assert.Contains($"第 {level.Level} 关", play.Texts);
            Assert.Equal(level.Pictures, Pictures.Count);
            Assert.Equal(level.Targets, WantedPictures.Count);
            Assert.All(Pictures, picture => Assert.Equal(level.Size, picture.Node.Get<Box>()!.Size.X));
            AssertNoOverlap(level.Size);

            var seconds = child.Play(60, () => child.Tap(WantedPictures.FirstOrDefault()), until: () => WantedPictures.Count == 0);
            Assert.InRange(seconds, 1.5f, 20);
            play.Wait(SecondsToNextSheet);
        }
    }

    void AssertNoOverlap(float pictureSize)
    {
        var positions = Pictures.Select(picture => picture.Node.LocalPosition2D).ToList();
        foreach (var position in positions)
        {
            var otherPositions = positions.Where(other => other != position);
            Assert.All(otherPositions, other => Assert.True(Vector2.Distance(position, other) > pictureSize));
        }
    }

    [Fact]
    public void If_a_scene_wants_more_pictures_than_there_are_all_of_them_are_wanted()
    {
        var game = play.Get<FiGameManager>();
        game.initialTotalPictures = 4;
        game.initialTargetCount = 6;
        game.Play();
        play.Wait(2.5f);
        Assert.Equal(4, Pictures.Count);
        Assert.Equal(4, WantedPictures.Count);
        Assert.Contains("还剩余4个", play.Texts);
    }

    [Fact]
    public void Blind_taps_dont_find_all_pictures_of_a_later_level()
    {
        for (var level = 1; level <= 8; level++) PassLevel();
        Assert.Contains("第 9 关", play.Texts);
        var child = new SimulatedChild(play);
        child.Play(20, child.TapBlindly);
        Assert.Contains("第 9 关", play.Texts);
    }

    /// <summary>Taps all wanted pictures, and waits for the next level.</summary>
    void PassLevel()
    {
        play.Until(() => WantedPictures.Count == 0, () => play.Tap(WantedPictures[0]));
        play.Wait(SecondsToNextSheet);
    }

    [Fact]
    public void Only_a_wanted_picture_counts_and_only_once()
    {
        var wrongPicture = Pictures.Find(picture => !picture.isTarget)!;
        play.Tap(wrongPicture);
        Assert.Contains("还剩余3个", play.Texts);

        // The child needn't wait after a mistake.
        play.Tap(WantedPictures[0]);
        Assert.Contains("还剩余2个", play.Texts);

        var foundPicture = Pictures.Find(picture => picture.isFound)!;
        play.Tap(foundPicture).Wait(0.5f);
        Assert.Contains("还剩余2个", play.Texts);
        Assert.Equal(11, Pictures.Count); // There were 12 at the start, and the found one has disappeared.
    }

    /// <summary>Many children tap the picture of the task, and go on when the sheet has just replaced it.</summary>
    [Fact]
    public void A_wrong_picture_gets_a_cross_unless_the_sheet_has_only_just_appeared()
    {
        var wrongPicture = Pictures.Find(picture => !picture.isTarget)!;
        play.Tap(wrongPicture);
        Assert.Null(play.World.Find<Verdict>());

        play.Wait(1).Tap(wrongPicture);
        Assert.False(play.Get<Verdict>().IsCorrect);
    }

    [Fact]
    public void A_child_finds_far_more_than_a_player_who_taps_all_pictures() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "FindPictures", againstBlindPlayer: "all objects in turn");

    [Fact]
    public void A_level_can_be_repeated_when_its_time_is_up()
    {
        PassLevel();
        Assert.Contains("1:59", play.Texts); // The time limit is 120 s.
        play.Wait(121);
        play.Tap("再试一次").Wait(2.2f);
        Assert.Contains("第 2 关", play.Texts);
    }

    [Fact]
    public void Leaving_a_level_during_the_search_counts_as_a_loss()
    {
        play.Tap(Key.Escape).Wait(1.5f);
        Assert.Contains("再试一次", play.Texts);
        play.Tap(Key.Escape).Wait(5);
        Assert.Contains("开始", play.Texts);
        Assert.Empty(Pictures);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play, Act: child => child.TapNext(WantedPictures), Score: () => play.Get<FiGameManager>().currentLevel);
}

using Whale.Dichoptic.TurningRows;

namespace Whale.Tests.Games;

public class TurningRowsTests
{
    // First, the child chooses how narrow the stripes in the background are. The button for wide ones is called 简单 (easy).
    readonly Play play = Play.Open(new TurningRowsScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(0.5f);

    /// <summary>The icons of each row, the highest row first. New rows appear at the bottom.</summary>
    IEnumerable<IGrouping<IconRow, qpdIcon>> Rows =>
        play.World.FindAll<qpdIcon>().GroupBy(icon => icon.row).OrderByDescending(row => row.Key.HeightIndex);

    int Score => int.Parse(play.Get<qpdGameManager>().scoreText.Text);

    /// <summary>
    /// The icon to tap next: the first one in the top row that faces in a different direction from most icons in this row.
    /// </summary>
    qpdIcon? NextIcon
    {
        get
        {
            var topRow = Rows.FirstOrDefault();
            return topRow == null ? null : WrongIcons(topRow).Find(icon => !icon.isRotating);
        }
    }

    [Fact]
    public void A_child_plays_for_a_minute_and_blind_taps_score_almost_nothing()
    {
        var seeds = Enumerable.Range(0, 10);
        var meanSeconds = seeds.Average(SecondsOfFirstRound);
        Assert.InRange(meanSeconds, 40, 90);

        play.Tap("第 1 关").Wait(1);
        var blindPlayer = new SimulatedChild(play);
        blindPlayer.Play(60, blindPlayer.TapBlindly);
        Assert.InRange(Score, 0, 200);
    }

    /// <summary>Returns how long the first round of a child lasts.</summary>
    static float SecondsOfFirstRound(int seed)
    {
        // Each instance of this class opens a game of its own.
        var tests = Play.WithSeed(seed, () => new TurningRowsTests());
        tests.play.Tap("第 1 关").Wait(1);
        var child = new SimulatedChild(tests.play);
        var game = tests.play.Get<qpdGameManager>();
        return child.Play(600, () => child.Tap(tests.NextIcon), until: () => !game.IsPlaying);
    }

    [Fact]
    public void A_lost_game_restarts_by_itself()
    {
        // The first row touches the rope after 25 s. The round ends 5 s later, and then the result page opens.
        play.Tap("第 4 关").Wait(31.5f);
        Assert.Contains("碰到绳子了！", play.Texts);

        play.Wait(2);
        Assert.Single(Rows);

        // After the child has left, no further game starts.
        play.Tap(Key.Escape).Wait(40);
        Assert.Empty(Rows);
    }

    [Fact]
    public void Uniform_rows_disappear_and_new_ones_get_harder()
    {
        // Contents of the newest row at each score, and the number of different pictures so far.
        (int Score, int WrongIconCount, int PictureCount)[] steps =
        [
            (0, 1, 1),
            (100, 1, 1),
            (200, 1, 1),
            (300, 2, 1),
            (400, 2, 1),
            (500, 2, 2),
            (600, 3, 2),
        ];

        var picturesSoFar = new HashSet<Art>();
        play.Tap("第 4 关").Wait(0.7f);
        foreach (var (score, wrongIconCount, pictureCount) in steps)
        {
            var newestRow = Rows.Last();
            Assert.Equal(score, Score);
            Assert.Equal(10, newestRow.Count());
            Assert.Equal(wrongIconCount, WrongIcons(newestRow).Count);
            picturesSoFar.UnionWith(newestRow.Select(icon => icon.picture));
            Assert.Equal(pictureCount, picturesSoFar.Count);

            play.Until(() => newestRow.Key.IsUniform, act: TurnWrongIcon);
            play.Wait(0.5f); // until the uniform row has disappeared and the next one is there

            // Each tap turns the icon a little further.
            void TurnWrongIcon() => play.Tap(WrongIcons(newestRow)[0]).Wait(0.25f);
        }
    }

    [Fact]
    public void A_right_picture_ignores_taps_that_were_meant_for_another_one()
    {
        // After 5 s, the first row moves up, and a new one takes its place.
        play.Tap("第 4 关").Wait(5.5f);
        var newRow = Rows.Last();
        var rightIcon = newRow.Except(WrongIcons(newRow)).First();
        TapRightIcon();
        Assert.Single(WrongIcons(newRow));

        // By now, the child has seen the new row.
        play.Wait(1);
        TapRightIcon();
        Assert.Equal(2, WrongIcons(newRow).Count);

        void TapRightIcon() => play.Tap(rightIcon).Wait(0.3f);
    }

    [Fact]
    public void Rows_keep_their_distance_while_others_come_and_go()
    {
        const float lowestRowY = -462;
        const float rowSpacing = 145;

        var dice = new Dice(seed: 1);
        play.Tap("第 4 关").Wait(5.1f);
        for (var turn = 0; turn < 60; turn++)
        {
            var icon = NextIcon;
            if (icon) play.Tap(icon);
            play.Wait(dice.Range(0, 0.6f));
        }

        // Rows may still be moving after the last tap.
        var deadline = play.World.Time.Now + 1.5;
        play.Until(() => AreRowsInPlace() || play.World.Time.Now >= deadline);
        Assert.True(AreRowsInPlace());
        Assert.Distinct(Rows.Select(row => row.Key.HeightIndex));

        bool AreRowsInPlace() => Rows.All(row =>
        {
            var goalY = lowestRowY + rowSpacing * row.Key.HeightIndex;
            return MathF.Abs(row.Key.Node.LocalPosition2D.Y - goalY) <= 1;
        });
    }

    /// <summary>Returns the icons that face in a different direction from most others in the row.</summary>
    static List<qpdIcon> WrongIcons(IGrouping<IconRow, qpdIcon> row)
    {
        // An icon looks the same after half a turn, which is four steps.
        var rightDirection = row.GroupBy(icon => icon.direction % 4).MaxBy(alikeIcons => alikeIcons.Count())!.Key;
        return [.. row.Where(icon => icon.direction % 4 != rightDirection)];
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("第 1 关").Wait(1), Act: child => child.Tap(NextIcon), Score: () => Score);
}

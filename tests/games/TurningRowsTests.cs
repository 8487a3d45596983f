using Whale.Dichoptic.TurningRows;

namespace Whale.Tests.Games;

public class TurningRowsTests
{
    readonly Play play = Play.Open(new TurningRowsScene()).Tap("简单").Wait(0.5f).Tap("开始").Wait(0.5f);

    IEnumerable<IGrouping<IconRow, qpdIcon>> Rows =>
        play.World.FindAll<qpdIcon>().GroupBy(icon => icon.row).OrderByDescending(row => row.Key.Step);

    int Score => int.Parse(play.Get<qpdGameManager>().scoreText.Text);

    /// <summary>
    /// The icon to tap next: the first one in the top row that faces in a different direction from most icons in this row.
    /// </summary>
    qpdIcon? Wanted => Rows.FirstOrDefault() is { } row ? Others(row).Find(icon => !icon.isRotating) : null;

    internal GameTrial GameTrial => new(play.Tap("第 1 关").Wait(1), child => child.Tap(Wanted), () => Score);

    [Fact]
    public void A_child_plays_for_a_minute_and_blind_taps_score_almost_nothing()
    {
        Assert.InRange(Enumerable.Range(0, 10).Average(seed => Play.WithSeed(seed, () => new TurningRowsTests()).SecondsOfBeginner()), 40, 90);
        play.Tap("第 1 关").Wait(1);
        var blind = new SimulatedChild(play);
        blind.Play(60, blind.TapBlindly);
        Assert.InRange(Score, 0, 200);
    }

    float SecondsOfBeginner()
    {
        play.Tap("第 1 关").Wait(1);
        var child = new SimulatedChild(play);
        return child.Play(600, () => child.Tap(Wanted), until: () => !play.Get<qpdGameManager>().IsPlaying);
    }

    [Fact]
    public void A_lost_game_restarts_by_itself()
    {
        play.Tap("第 4 关").Wait(31.5f);
        Assert.Contains("碰到绳子了！", play.Texts);
        play.Wait(2);
        Assert.Single(Rows);
        play.Tap(Key.Escape).Wait(40);
        Assert.Empty(Rows);
    }

    [Fact]
    public void Uniform_rows_disappear_and_new_ones_get_harder()
    {
        var pictures = new HashSet<Art>();
        play.Tap("第 4 关").Wait(0.7f);
        foreach (var (score, wrong, seen) in new[] { (0, 1, 1), (100, 1, 1), (200, 1, 1), (300, 2, 1), (400, 2, 1), (500, 2, 2), (600, 3, 2) })
        {
            var row = Rows.Last();
            Assert.Equal((score, wrong, 10), (Score, Others(row).Count, row.Count()));
            pictures.UnionWith(row.Select(icon => icon.picture));
            Assert.Equal(seen, pictures.Count);
            play.Until(() => row.Key.IsUniform, () => play.Tap(Others(row)[0]).Wait(0.25f));
            play.Wait(0.5f);
        }
    }

    [Fact]
    public void Rows_keep_their_distance_while_others_come_and_go()
    {
        play.Tap("第 4 关").Wait(5.1f);
        for (var turn = 0; turn < 60; turn++)
        {
            var icon = Wanted;
            if (icon) play.Tap(icon);
            play.Wait(turn % 7 * 0.1f);
        }
        // Rows may still be moving after the last tap.
        for (var frame = 0; frame < 90 && Rows.Any(row => Offset(row) > 1); frame++) play.Frames(1);
        Assert.All(Rows, row => Assert.InRange(Offset(row), 0, 1));
        Assert.Equal(Rows.Select(row => row.Key.Step).Distinct(), Rows.Select(row => row.Key.Step));

        static float Offset(IGrouping<IconRow, qpdIcon> row) => MathF.Abs(row.Key.Node.LocalPosition2D.Y - (-462 + 145 * row.Key.Step));
    }

    static List<qpdIcon> Others(IGrouping<IconRow, qpdIcon> row)
    {
        var usual = row.GroupBy(icon => icon.direction % 4).MaxBy(alike => alike.Count())!.Key;
        return [.. row.Where(icon => icon.direction % 4 != usual)];
    }
}

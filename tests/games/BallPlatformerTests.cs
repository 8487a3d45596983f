using Whale.Jumps.BallPlatformer;

namespace Whale.Tests.Games;

public class BallPlatformerTests
{
    readonly Play play = Play.Open(new BallPlatformerScene());

    qmptGameControl Game => play.The<qmptGameControl>();
    Vector2 Ball => Game.Ball.Node.Position2D;

    public static TheoryData<int> AllLevels => [.. Enumerable.Range(1, qmptContents.m_Levels.Count)];

    [Theory]
    [MemberData(nameof(AllLevels))]
    public void Each_level_can_be_won(int number)
    {
        var level = qmptContents.m_Levels[number - 1];
        Game.StartLevel(number);
        play.Wait(0.3f);
        for (var frame = 0; frame < 60 * 60 && !Game.levels.IsWon(number); frame++)
        {
            if (play.Texts.Contains("哎呀！")) play.Tap("再试一次").Wait(0.3f);
            var (goes, jumps) = Steer(level);
            play.Hold(Key.Right, goes);
            play.Hold(Key.Space, jumps);
            play.Frames(1);
        }
        Assert.True(Game.levels.IsWon(number), $"It came to {Ball}.");
        play.Hold(Key.Right, false);
        play.Hold(Key.Space, false);
        play.Wait(1.5f);
        Assert.Contains("到家啦！", play.Texts);
        Assert.Empty(play.Errors);
    }

    /// <summary>To the right, over what is in the way. It waits for gates, lifts and saws.</summary>
    (bool Goes, bool Jumps) Steer(Level level)
    {
        var place = Ball + new Vector2(level.Width, level.Height) / 2;
        var (x, y) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        if (Game.Ball.m_IsClimbing) return (place.Y > level.Find(Level.Climb).Max(cell => cell.Y) + 0.3f, true);
        if (level[x, y] == Level.GateButton && play.World.FindAll<qmptPlatformSlider>().Exists(gate => gate.Node.Position2D.Y < 2)) return (false, false);
        if (play.World.FindAll<qmptSwingLinear>().Exists(saw => saw.Node.Position2D.X - Ball.X is > 0.5f and < 2.4f && saw.Node.Position2D.Y - Ball.Y < 2.6f)) return (false, false);
        var ahead = new[] { x + 1, (int)MathF.Floor(place.X + 1.5f) };
        var isBlocked = ahead.Any(column => level[column, y] is Level.Soil or Level.Blade or Level.Sphere);
        var isEdge = level[(int)MathF.Floor(place.X + 0.9f), y - 1] == '.' && y > 0;
        return (true, isBlocked || isEdge);
    }
}

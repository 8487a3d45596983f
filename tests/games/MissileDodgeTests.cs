using Whale.TapGames.MissileDodge;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MissileDodgeTests
{
    readonly Play play = Play.Open(new MissileDodgeScene()).Tap("开始");

    PlaneBehaviour Plane => play.Get<PlaneBehaviour>();
    List<MissileBehaviour> Missiles => play.World.FindAll<MissileBehaviour>();

    internal GameTrial GameTrial => new(play, Dodge) { IsOver = () => !Plane.IsPlaying, Seconds = 300 };

    [Fact]
    public void A_child_who_turns_away_in_time_flies_much_longer_than_a_steady_course()
    {
        var straight = PlayRounds(_ => { });
        var circling = PlayRounds(child => child.Hold(Key.Left));
        var looking = PlayRounds(Dodge);
        Assert.InRange(straight, 10, 40);
        Assert.InRange(circling, 10, looking / 2);
        Assert.InRange(looking, 100, 290);
        Assert.True(BlindPlayerList.IsBeaten("Right for 0.5 s, Left for 0.7 s", "MissileDodge"));
    }

    [Fact]
    public void Two_colliding_missiles_disappear_and_the_plane_crashes_only_once()
    {
        var launcher = play.Get<CameraBehaviour>();
        foreach (var x in new[] { -0.2f, 0.2f }) launcher.missilePrefab.Instantiate(launcher.Node, new(x, 9, 0)).Get<MissileBehaviour>()!.Chase(Plane);
        play.Wait(0.1f);
        Assert.Single(Missiles);

        foreach (var y in new[] { 1.5f, -1.5f }) launcher.missilePrefab.Instantiate(launcher.Node, Plane.Node.Position + new Vector3(0, y, 0)).Get<MissileBehaviour>()!.Chase(Plane);
        play.Wait(0.5f);
        Assert.False(Plane.IsPlaying);
        Assert.Single(play.World.SceneRoot.Children, node => node.Name == "Broken plane");
        play.Wait(2).Tap("再飞一次");
        Assert.Single(Missiles);
        Assert.DoesNotContain(play.World.SceneRoot.Children, node => node.Name == "Broken plane");
    }

    Key? astray;

    /// <summary>Steers away from the nearest visible missile.</summary>
    void Dodge(SimulatedChild child)
    {
        if (Missiles.FindAll(IsSeen).MinBy(missile => Vector2.Distance(missile.Node.Position2D, Plane.Node.Position2D)) is not { } missile) return;
        var offset = Vector3.Transform(missile.Node.Position, Plane.Node.WorldToLocal);
        var (isBehind, isClose) = (offset.Y < -MathF.Abs(offset.X), offset.Length() < (astray == null ? 2 : 3));
        var away = astray ?? (offset.X < 0 ? Key.Right : Key.Left);
        astray = isClose ? away : null;
        if (isClose || !isBehind) child.Hold(away);
    }

    bool IsSeen(MissileBehaviour missile)
    {
        var position = play.World.Pointer.ScreenPositionOf(missile.Node);
        return position == Vector2.Clamp(position, default, Screen.Size);
    }

    /// <summary>Plays several rounds and returns their mean length in seconds.</summary>
    float PlayRounds(Action<SimulatedChild> want)
    {
        const int rounds = 12;
        var seconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            seconds += child.Play(300, () => want(child), until: () => !Plane.IsPlaying) / rounds;
            if (!Plane.IsPlaying) play.Wait(2).Tap("再飞一次");
            else play.Tap(Key.Escape).Wait(1).Tap("开始");
        }
        return seconds;
    }
}

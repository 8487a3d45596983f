using Whale.TapGames.MissileDodge;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MissileDodgeTests
{
    readonly Play play = Play.Open(new MissileDodgeScene()).Tap("开始");

    /// <summary>The key with which the child turns away from a close missile.</summary>
    Key? escapeKey;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Dodge) { IsOver = () => !Plane.IsPlaying, Seconds = 300 };

    PlaneBehaviour Plane => play.Get<PlaneBehaviour>();
    List<MissileBehaviour> Missiles => play.World.FindAll<MissileBehaviour>();
    int BrokenPlaneCount => play.World.SceneRoot.Children.Count(node => node.Name == "Broken plane");

    [Fact]
    public void A_child_who_turns_away_in_time_flies_much_longer_than_a_steady_course()
    {
        var straightSeconds = PlayRounds(_ => { });
        var circlingSeconds = PlayRounds(child => child.Hold(Key.Left));
        var lookingSeconds = PlayRounds(Dodge);
        Assert.InRange(straightSeconds, 10, 40);
        Assert.InRange(circlingSeconds, 10, lookingSeconds / 2);
        Assert.InRange(lookingSeconds, 100, 290);
        BlindPlayerList.PlayAndAssertChildWins(game: "MissileDodge", againstBlindPlayer: "Right for 0.5 s, Left for 0.7 s");
    }

    /// <summary>Plays several rounds and returns their mean length in seconds.</summary>
    float PlayRounds(Action<SimulatedChild> act)
    {
        const int rounds = 12;
        var totalSeconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(300, () => act(child), until: () => !Plane.IsPlaying);
            var hasSurvived = Plane.IsPlaying;
            if (hasSurvived) play.Tap(Key.Escape).Wait(1).Tap("开始"); // leaves the round, which wouldn't end by itself
            else play.Wait(2).Tap("再飞一次");
        }
        return totalSeconds / rounds;
    }

    /// <summary>Steers away from the nearest visible missile.</summary>
    void Dodge(SimulatedChild child)
    {
        var visibleMissiles = Missiles.FindAll(IsVisible);
        var nearestMissile = visibleMissiles.MinBy(missile => Vector2.Distance(missile.Node.Position2D, Plane.Node.Position2D));
        if (!nearestMissile) return;

        // Once the child has begun to turn away, they go on until the missile is a little farther away.
        var closeDistance = escapeKey == null ? 2 : 3;
        // Relative to the plane, whose nose points to positive Y.
        var offset = Vector3.Transform(nearestMissile.Node.Position, Plane.Node.WorldToLocal);
        var isClose = offset.Length() < closeDistance;
        var isBehind = offset.Y < -MathF.Abs(offset.X);
        var key = escapeKey ?? (offset.X < 0 ? Key.Right : Key.Left);
        escapeKey = isClose ? key : null; // Before the missile is close, the child may still turn to the other side.
        // The child turns away at once from a missile in front or at the side. From a missile behind, the child turns away only when it is
        // close, because the missile then notices the turn too late.
        if (isClose || !isBehind) child.Hold(key);
    }

    bool IsVisible(MissileBehaviour missile)
    {
        var position = play.World.Pointer.ScreenPositionOf(missile.Node);
        var screenArea = new Rect(default, Screen.Size);
        return screenArea.Contains(position);
    }

    [Fact]
    public void Two_colliding_missiles_disappear_and_the_plane_crashes_only_once()
    {
        // Both missiles aim at the plane, so they hit each other on the way.
        LaunchMissile(new(-0.2f, 9, 0));
        LaunchMissile(new(0.2f, 9, 0));
        play.Wait(0.1f);
        Assert.Single(Missiles); // the one that the game itself has launched

        var planePosition = Plane.Node.Position;
        LaunchMissile(planePosition + new Vector3(0, 1.5f, 0));
        LaunchMissile(planePosition + new Vector3(0, -1.5f, 0));
        play.Wait(0.5f);
        Assert.False(Plane.IsPlaying);
        Assert.Equal(1, BrokenPlaneCount);

        play.Wait(2).Tap("再飞一次");
        Assert.Single(Missiles);
        Assert.Equal(0, BrokenPlaneCount);
    }

    void LaunchMissile(Vector3 position)
    {
        var launcher = play.Get<CameraBehaviour>();
        var missile = launcher.missilePrefab.Instantiate(launcher.Node, position);
        missile.Get<MissileBehaviour>()!.Chase(Plane);
    }
}

using Whale.TapGames.MissileDodge;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class MissileDodgeTests
{
    readonly Play play = Play.Open(new MissileDodgeScene()).Tap("开始");

    PlaneBehaviour Plane => play.Get<PlaneBehaviour>();
    List<MissileBehaviour> Missiles => play.World.FindAll<MissileBehaviour>();
    int BrokenPlaneCount => play.World.SceneRoot.Children.Count(node => node.Name == "Broken plane");

    [Fact]
    public void A_child_who_turns_away_in_time_flies_much_longer_than_a_steady_course()
    {
        var straightSeconds = MeanDuration(_ => { });
        var circlingSeconds = MeanDuration(child => child.Hold(Key.Left));
        var lookingSeconds = MeanDuration(new MissileDodgePlayer(play).Dodge);
        Assert.InRange(straightSeconds, 10, 40);
        Assert.InRange(circlingSeconds, 10, lookingSeconds / 2);
        Assert.InRange(lookingSeconds, 100, 290);
    }

    /// <summary>Plays several rounds and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int rounds = 30;
        var totalSeconds = 0f;
        for (var round = 0; round < rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round);
            totalSeconds += child.Play(300, () => act(child), until: () => !Plane.IsPlaying);
            StartNextRound();
        }
        return totalSeconds / rounds;
    }

    void StartNextRound()
    {
        var hasSurvived = Plane.IsPlaying;
        if (hasSurvived)
        {
            play.Tap(Key.Escape).Wait(1);
            play.Tap("开始");
        }
        else
        {
            play.Wait(2);
            play.Tap("再飞一次");
        }
    }

    [Fact]
    public void Zigzagging_without_looking_doesnt_get_far() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "MissileDodge", againstBlindPlayer: "Right for 0.5 s, Left for 0.7 s");

    [Fact]
    public void No_missile_starts_ahead_of_the_plane()
    {
        var launcher = play.Get<CameraBehaviour>();
        for (var planeAngle = 0; planeAngle < 360; planeAngle += 10)
        {
            Plane.Node.LocalAngle = planeAngle;
            launcher.Clear();
            launcher.Begin();
            play.Frames(2);
            // Relative to the plane, whose nose points to positive Y.
            var offset = Vector3.Transform(Missiles.Single().Node.Position, Plane.Node.WorldToLocal);
            Assert.True(offset.Y < 0, $"A missile starts ahead of a plane that has turned by {planeAngle} degrees.");
        }
    }

    [Fact]
    public void Two_colliding_missiles_disappear()
    {
        // Both missiles aim at the plane, so they hit each other on the way.
        LaunchMissile(new(-0.2f, 9));
        LaunchMissile(new(0.2f, 9));
        play.Wait(0.1f);
        Assert.Single(Missiles); // the one that the game itself has launched
    }

    [Fact]
    public void A_plane_between_two_missiles_crashes_only_once()
    {
        var planePosition = Plane.Node.Position2D;
        LaunchMissile(planePosition + new Vector2(0, 1.5f));
        LaunchMissile(planePosition + new Vector2(0, -1.5f));
        play.Wait(0.5f);
        Assert.False(Plane.IsPlaying);
        Assert.Equal(1, BrokenPlaneCount);

        play.Wait(2);
        play.Tap("再飞一次");
        Assert.Single(Missiles);
        Assert.Equal(0, BrokenPlaneCount);
    }

    void LaunchMissile(Vector2 position)
    {
        var launcher = play.Get<CameraBehaviour>();
        var missile = launcher.missilePrefab.Instantiate(launcher.Node, new(position, 0));
        missile.Get<MissileBehaviour>()!.Chase(Plane);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new MissileDodgePlayer(play).Dodge)
    {
        IsOver = () => !Plane.IsPlaying,
        Seconds = 300,
    };
}

using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

/// <summary>Plays the speed tunnel as a child would: looks at the next obstacle, finds the nearest gap and steers there.</summary>
sealed class TunnelPilot(Play flight)
{
    /// <summary>Frames between two decisions.</summary>
    public int Reaction { get; init; } = 9;

    const float Ride = 4.2f;

    /// <summary>Free space that the simulated player tries to keep on each side of the whale.</summary>
    const float Room = 1.1f;

    const float LittleRoom = 0.75f;

    /// <summary>Units per second.</summary>
    const float RunnerSpeed = 9.6f;

    readonly World world = flight.World;
    readonly vx_GameManager game = flight.Get<vx_GameManager>();
    readonly vx_PlayerController runner = flight.Get<vx_PlayerController>();
    readonly vx_ChangerManager sides = flight.Get<vx_ChangerManager>();
    vx_ObstacleRoot? next;
    Spot goal;

    /// <summary>Distance that an obstacle travels before the simulated child can react to it.</summary>
    float reactionDistance;

    /// <summary>Speed of the obstacles in units per second.</summary>
    float Speed => vx_ObstaclesManager.SpeedMultiplier * game.ScrollSpeed * 5;

    Spot Here => new(
        Angles.Wrap(sides.CurrentSide.Angle), Vector2.Dot(runner.Node.Position2D, Angles.Direction(sides.CurrentSide.Angle)));

    /// <summary>A position on one of the tunnel's flat sides.</summary>
    readonly record struct Spot(float Angle, float X);

    /// <summary>Plays for this many seconds or until the run ends. Returns whether the run continues.</summary>
    public bool Fly(float seconds)
    {
        for (var frame = 0; frame < seconds * 60 && game.IsPlaying; frame++)
        {
            if (runner.CanControll) Steer(isAttentive: frame % Reaction == 0);
            flight.Frames(1);
        }
        return game.IsPlaying;
    }

    void Steer(bool isAttentive)
    {
        world.Input.Release();
        if (isAttentive) ChooseGoal();
        if (!next || next.Node.Position.Z < 2 && IsFree(Here, LittleRoom) || TouchFor(goal) is not { } position) return;
        world.Input.MovePointer(position);
        world.Input.Press();
    }

    /// <summary>Makes the simulated child steer around the next obstacle. Obstacles that are too close to react to are ignored.</summary>
    public void Guide(SimulatedChild child)
    {
        if (!runner.CanControll || world.Time.Scale < 1) return;
        reactionDistance = child.Reaction * Speed;
        ChooseGoal();
        if (next && TouchFor(goal) is { } position) child.Tap(position, TurnTo(goal) == 180 ? 0.1f : Distance(Here, goal) / RunnerSpeed);
    }

    /// <summary>
    /// Returns where to touch the screen so that the whale moves to this position, or null if the whale is already there.
    /// </summary>
    Vector2? TouchFor(Spot spot) => TurnTo(spot) switch
    {
        180 => Third(0),
        90 => Third(1),
        270 => Third(-1),
        _ => MathF.Abs(spot.X - Here.X) > 0.15f ? Third(MathF.Sign(spot.X - Here.X)) : null,
    };

    static Vector2 Third(int direction) => Screen.Size * new Vector2(0.5f + direction / 3f, 0.5f);

    float TurnTo(Spot spot) => Angles.Wrap(spot.Angle - Here.Angle);

    /// <summary>Chooses the position to steer to.</summary>
    void ChooseGoal()
    {
        var nearest = world.FindAll<vx_ObstacleRoot>().Where(root => root.Node.Position.Z > reactionDistance - 1.5f).MinBy(root => root.Node.Position.Z);
        if (nearest == next && IsFree(goal, Room)) return;
        next = nearest;
        goal = Choose(Here);
    }

    Spot Choose(Spot here)
    {
        var spots =
            from room in new[] { Room, LittleRoom }
            from angle in new[] { 0, 90, 180, 270 }
            from step in Enumerable.Range(-12, 25)
            let spot = new Spot(angle, step * 0.3f)
            where IsFree(spot, room)
            orderby Distance(here, spot) - room * 10
            select spot;
        return spots.FirstOrDefault(here);
    }

    static float Distance(Spot from, Spot to) => Angles.Wrap(to.Angle - from.Angle) switch
    {
        0 => MathF.Abs(to.X - from.X),
        90 => Ride - from.X + Ride + to.X,
        180 => 3 + MathF.Abs(to.X + from.X),
        _ => Ride + from.X + Ride - to.X,
    };

    /// <summary>Returns whether a position will be free when the next obstacle arrives.</summary>
    bool IsFree(Spot spot, float room)
    {
        if (!next) return true;
        var depth = next.Node.Position.Z;
        var obstacle = next.Node.GetAllInChildren<vx_Obstacle>().First(item => item.Node.IsActive);
        var spin = obstacle.Node.Get<vx_AutoRotate>()?.Speed ?? 0;
        var angle = spot.Angle - spin * MathF.Max(0, depth) / Speed;
        var right = Angles.Direction(angle);
        var center = right * spot.X + Angles.Direction(angle - 90) * Ride;
        return new[] { 0, -1, -0.5f, 0.5f, 1 }.All(fraction => world.Physics3D
            .OverlapPoint(new(center + right * room * fraction, depth))
            .All(collider => collider.Node.Get<vx_ObstacleCollision>() is null));
    }
}

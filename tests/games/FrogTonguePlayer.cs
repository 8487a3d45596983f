using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

/// <summary>Shoots out the frog's tongue when the frog faces an insect.</summary>
sealed class FrogTonguePlayer(Play play)
{
    /// <summary>Distance of the waiting insects from the frog.</summary>
    public const float InsectDistance = 4;

    /// <summary>A position on the screen without a button. A tap there shoots out the tongue.</summary>
    public static readonly Vector2 Water = new(600, 300);

    Node Frog => play.Get<zhcGameManager>().frog.Node;

    /// <summary>Angle of the direction in which the frog looks. It looks up when its node isn't rotated.</summary>
    float FrogAngle => Frog.LocalAngle + 90;

    List<zhcInsect> Insects => play.World.FindAll<zhcInsect>();
    bool IsTongueOut => play.World.Find<zhcTongue>() != null;

    /// <summary>Taps if the frog will face an insect after the child's reaction time.</summary>
    public void CatchNextInsect(SimulatedChild child)
    {
        // A caught insect comes closer to the frog with the tongue.
        var caughtInsect = Insects.Find(insect => insect.Node.Position2D.Length() < InsectDistance - 0.1f);
        var willTongueBeBack = caughtInsect ? SecondsUntilEaten(caughtInsect) <= child.Reaction : !IsTongueOut;
        if (!willTongueBeBack) return;

        var angleAfterReaction = FrogAngle + zhcFrog.rotationSpeed * child.Reaction;
        var frogDirection = Angles.Direction(angleAfterReaction);
        var otherInsects = Insects.Where(insect => !insect.IsBomb && insect != caughtInsect);
        // The frog may miss the direction of an insect by 8 degrees.
        var willFaceInsect = otherInsects.Any(insect => Vector2.Dot(frogDirection, DirectionOf(insect)) > 0.99f);
        if (willFaceInsect) child.Tap(Water);
    }

    static float SecondsUntilEaten(zhcInsect caughtInsect) => caughtInsect.Node.Position2D.Length() / zhcFrog.tongueSpeed;

    /// <summary>Waits until the frog faces an insect or a bomb, taps the water, and waits until the tongue is back.</summary>
    public void Catch(bool isBomb)
    {
        play.Until(() => Insects.Exists(insect => insect.IsBomb == isBomb && IsInFrontOfFrog(insect)));
        play.Tap(Water);
        play.Until(() => !IsTongueOut);
    }

    bool IsInFrontOfFrog(zhcInsect insect)
    {
        var frogDirection = Angles.Direction(FrogAngle);
        return Vector2.Dot(frogDirection, DirectionOf(insect)) > 0.998f; // within 4 degrees
    }

    /// <summary>Returns the direction from the frog, which sits in the middle of the world, to an insect.</summary>
    static Vector2 DirectionOf(zhcInsect insect) => Vector2.Normalize(insect.Node.Position2D);
}

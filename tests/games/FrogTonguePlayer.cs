using Whale.TapGames.FrogTongue;

namespace Whale.Tests.Games;

/// <summary>Shoots out the frog's tongue when the frog faces an insect.</summary>
sealed class FrogTonguePlayer(Play play)
{
    /// <summary>Distance of the waiting insects from the frog.</summary>
    public const float InsectDistance = 4;

    /// <summary>A position on the screen without a button. A tap there shoots out the tongue.</summary>
    public static readonly Vector2 Water = new(600, 300);

    zhcFrog Frog => play.Get<zhcGameManager>().frog;

    /// <summary>Angle of the direction in which the frog looks. It looks up when its node isn't rotated.</summary>
    float FrogAngle => Frog.Node.LocalAngle + 90;

    List<zhcInsect> Insects => play.World.FindAll<zhcInsect>();
    bool IsTongueOut => play.World.Find<zhcTongue>() != null;

    /// <summary>Taps if the frog will face an insect after the child's reaction time.</summary>
    public void CatchNextInsect(SimulatedChild child)
    {
        // A caught insect comes closer to the frog with the tongue.
        var caughtInsect = Insects.Find(insect => insect.Node.Position2D.Length() < InsectDistance - 0.1f);
        if (caughtInsect)
        {
            var willTongueBeBack = SecondsUntilEaten(caughtInsect) <= child.Reaction;
            if (!willTongueBeBack) return;
        }
        else if (IsTongueOut)
        {
            return;
        }

        const float maxError = 8; // in degrees
        var rotationSpeed = Frog.IsWaiting ? 0 : Frog.rotationSpeed;
        var angleAfterReaction = FrogAngle + rotationSpeed * child.Reaction;
        var otherInsects = Insects.Where(insect => !insect.IsBomb && insect != caughtInsect);
        var willFaceInsect = otherInsects.Any(insect => AngleBetween(angleAfterReaction, insect) < maxError);
        if (willFaceInsect) child.Tap(Water);
    }

    float SecondsUntilEaten(zhcInsect caughtInsect) => caughtInsect.Node.Position2D.Length() / Frog.tongueSpeed;

    /// <summary>Waits until the frog faces an insect or a bomb, taps the water, and waits until the tongue is back.</summary>
    public void Catch(bool isBomb)
    {
        play.Until(() => Insects.Exists(insect => insect.IsBomb == isBomb && IsInFrontOfFrog(insect)));
        play.Tap(Water);
        play.Until(() => !IsTongueOut);
    }

    bool IsInFrontOfFrog(zhcInsect insect)
    {
        const float maxError = 4; // in degrees
        return AngleBetween(FrogAngle, insect) < maxError;
    }

    /// <summary>Returns by how many degrees a frog that looks in this direction misses an insect.</summary>
    static float AngleBetween(float frogAngle, zhcInsect insect)
    {
        // The frog sits in the middle of the world.
        var insectAngle = Angles.FromDirection(insect.Node.Position2D);
        return MathF.Abs(Angles.Difference(frogAngle, insectAngle));
    }
}

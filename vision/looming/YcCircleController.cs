using Whale.Vision.RedBlue;

namespace Whale.Vision.Looming;

/// <summary>A pair of dots, one for each eye. While the dots fly, they drift apart sideways and back together.</summary>
public sealed class YcCircleController : FlyingOut
{
    /// <summary>Screen width for which <see cref="dotMoveRange"/> is given. On other screens, the range is scaled in proportion.</summary>
    internal const float ReferenceWidth = 1920;

    /// <summary>
    /// Maximum distance of each dot from the middle of the pair, in points at a screen width of <see cref="ReferenceWidth"/>. The pair has
    /// its full size only at the end of its flight. Until then, this distance is smaller, too.
    /// </summary>
    public float dotMoveRange = 200;

    /// <summary>Angular frequency at which the dots drift apart and back together, in radians per second.</summary>
    public float dotMoveSpeed = 1;

    /// <summary>Scale of each dot within the pair. The whole pair also grows, up to <see cref="FlyingOut.maxScale"/>.</summary>
    public float dotScaleMultiplier = 4;

    public required RedBluePair dots;

    /// <summary>Phase of the drift in radians.</summary>
    float dotMoveTime;

    public YcCircleController()
    {
        expansionDuration = 3;
        maxScale = 5;
    }

    protected override float InitialScale => 1.2f;
    protected override float FlightLengthInDiagonals => 0.8f; // diagonals of the screen

    protected override void OnCreate()
    {
        base.OnCreate();
        dots.Red.Node.UniformScale = dotScaleMultiplier;
        dots.Blue.Node.UniformScale = dotScaleMultiplier;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        dotMoveTime += Time.Delta * dotMoveSpeed;
        dots.Offset = MathF.Sin(dotMoveTime) * dotMoveRange * Screen.Size.X / ReferenceWidth;
    }
}

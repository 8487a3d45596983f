using Whale.Vision.RedBlue;

namespace Whale.Vision.Looming;

/// <summary>Carries a dot for each eye. They part sideways and come together again while they fly.</summary>
public sealed class YcCircleController : FlyingOut
{
    /// <summary>The width of the screen for which <see cref="dotMoveRange"/> is meant.</summary>
    internal const float ReferenceWidth = 1920;

    public required EyePair dots;

    /// <summary>How far each dot goes from the middle between them.</summary>
    const float dotMoveRange = 200;

    /// <summary>Radians a second of their swing.</summary>
    const float dotMoveSpeed = 1;

    const float dotScaleMultiplier = 4;

    float dotMoveTime;

    public YcCircleController() => (expansionDuration, maxScale) = (3, 5);

    protected override float FirstScale => 1.2f;
    protected override float Distance => 0.8f;

    protected override void OnCreate()
    {
        base.OnCreate();
        dots.Red.Node.Zoom = dots.Blue.Node.Zoom = dotScaleMultiplier;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        dotMoveTime += Time.Delta * dotMoveSpeed;
        dots.Distance = MathF.Sin(dotMoveTime) * dotMoveRange * Screen.Size.X / ReferenceWidth;
    }
}

namespace Whale.Runners.ColourBall;

/// <summary>Keeps the camera behind and above the ball, in the middle of the track. Its field of view grows with the speed.</summary>
public sealed class JsSimpleCameraFollow : Component
{
    /// <summary>Downward tilt of the camera, in degrees.</summary>
    const float rotationX = 20;

    // Field of view at the lowest and at the highest speed of the ball, in degrees.
    const float MinFieldOfView = 60;
    const float MaxFieldOfView = 74;

    /// <summary>Smoothing rate of the field of view, per second. A higher value makes it change faster.</summary>
    const float FieldOfViewSmoothing = 4;

    static readonly Vector3 offset = new(0, 5, -7);

    public Node target;
    public JsGameManager game;

    protected override void OnStart() => Node.Rotation = Angles.FromEuler(rotationX, 0, 0);

    protected override void OnLateUpdate()
    {
        var middleOfTrack = target.Position with { X = 0 };
        Node.Position = middleOfTrack + offset;

        var speedFraction = (game.currentSpeed - JsGameManager.initialSpeed) / (JsGameManager.maxSpeed - JsGameManager.initialSpeed);
        var goal = float.Lerp(MinFieldOfView, MaxFieldOfView, speedFraction);
        var camera = Node.Get<Camera>()!;
        camera.FieldOfView += (goal - camera.FieldOfView) * Smoothing.Fraction(FieldOfViewSmoothing, Time.Delta);
    }
}

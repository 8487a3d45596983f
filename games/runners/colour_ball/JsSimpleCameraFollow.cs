namespace Whale.Runners.ColourBall;

/// <summary>Keeps the camera behind and above the ball, in the middle of the track. Its field of view grows with the speed.</summary>
public sealed class JsSimpleCameraFollow : Component
{
    // Field of view at the lowest and at the highest speed of the ball, in degrees.
    const float MinFieldOfView = 60;
    const float MaxFieldOfView = 74;

    /// <summary>Smoothing rate of the field of view, per second. A higher value makes it change faster.</summary>
    const float FieldOfViewSmoothing = 4;

    /// <summary>Downward tilt of the camera, in degrees.</summary>
    public float rotationX = 20;

    /// <summary>Offset from the middle of the track at the ball to the camera.</summary>
    public Vector3 offset = new(0, 5, -7);

    public Node target;
    public JsGameManager game;

    protected override void OnStart() => Node.Rotation = Angles.FromEuler(rotationX, 0, 0);

    protected override void OnLateUpdate()
    {
        var middleOfTrack = target.Position with { X = 0 };
        Node.Position = middleOfTrack + offset;

        var speedRange = game.maxSpeed - game.initialSpeed;
        var isSpeedConstant = speedRange <= 0;
        var speedFraction = isSpeedConstant ? 0 : (game.currentSpeed - game.initialSpeed) / speedRange;
        var goal = float.Lerp(MinFieldOfView, MaxFieldOfView, speedFraction);
        var camera = Node.Get<Camera>()!;
        camera.FieldOfView += (goal - camera.FieldOfView) * Smoothing.Fraction(FieldOfViewSmoothing, Time.Delta);
    }
}

namespace Whale.Runners.ColourBall;

/// <summary>Keeps the camera behind and above the ball, in the middle of the track. Its field of view grows with the speed.</summary>
public sealed class JsSimpleCameraFollow : Component
{
    const float rotationX = 20;

    const float MinFieldOfView = 60, MaxFieldOfView = 74;

    static readonly Vector3 offset = new(0, 5, -7);

    public Node target;
    public JsGameManager game;

    protected override void OnStart() => Node.Rotation = Angles.FromEuler(rotationX, 0, 0);

    protected override void OnLateUpdate()
    {
        Node.Position = target.Position with { X = 0 } + offset;
        var fraction = (game.currentSpeed - JsGameManager.initialSpeed) / (JsGameManager.maxSpeed - JsGameManager.initialSpeed);
        var camera = Node.Get<Camera>()!;
        camera.FieldOfView += (float.Lerp(MinFieldOfView, MaxFieldOfView, fraction) - camera.FieldOfView) * MathF.Min(1, Time.Delta * 4);
    }
}

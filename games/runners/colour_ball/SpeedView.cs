namespace Whale.Runners.ColourBall;

/// <summary>Widens the camera's view with the ball's speed, so that the world rushes by.</summary>
sealed class SpeedView : Component
{
    const float Calm = 60;
    const float Fast = 74;

    protected override void OnLateUpdate()
    {
        if (JsGameManager.Instance is not { } game || Node.Get<Camera>() is not { } camera) return;
        var share = (game.currentSpeed - game.initialSpeed) / (game.maxSpeed - game.initialSpeed);
        camera.FieldOfView += (float.Lerp(Calm, Fast, share) - camera.FieldOfView) * MathF.Min(1, Time.Delta * 4);
    }
}

namespace Whale.Shooters.PlanetDefence;

/// <summary>Moves the camera from the menu to the planet. During a round, the camera moves slightly with the rocket.</summary>
public sealed class bwxxCameraController : Component
{
    /// <summary>Units per second.</summary>
    const float MoveSpeed = 8, ZoomSpeed = 20;

    const float Pause = 0.3f;

    /// <summary>The camera moves from the planet towards the rocket, by this fraction of the distance between them.</summary>
    const float moveDist = 0.08f;

    /// <summary>Smoothing rate per second. The higher it is, the faster the camera follows the rocket.</summary>
    const float lerpSpeed = 3;

    static readonly Vector2 menuCameraPos = new(-10.5f, 0);
    const float menuOrthoSize = 7, gameOrthoSize = 10.5f;

    Camera Camera => Node.Get<Camera>()!;

    public void SetMenuView()
    {
        Stop();
        (Node.Position2D, Camera.HalfHeight) = (menuCameraPos, menuOrthoSize);
    }

    public void TransitionToGameView(Action then)
    {
        Stop();
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Node.MoveToLocal(default, Node.Position2D.Length() / MoveSpeed).Ease(Ease.Smooth);
            yield return Wait.Seconds(Pause);
            yield return this.Animate(Camera.HalfHeight, gameOrthoSize, (gameOrthoSize - Camera.HalfHeight) / ZoomSpeed, size => Camera.HalfHeight = size);
            then();
        }
    }

    void Stop()
    {
        StopCoroutines();
        this.StopTweens();
    }

    protected override void OnLateUpdate()
    {
        if (World.Find<bwxxGame>() is { gameActive: true } game)
            Node.Position2D = Vector2.Lerp(Node.Position2D, game.rocket.rocketSprite.Position2D * moveDist, MathF.Min(1, lerpSpeed * Time.Delta));
    }
}

namespace Whale.Shooters.PlanetDefence;

/// <summary>Moves the camera from the menu to the planet. During a round, the camera moves slightly with the rocket.</summary>
public sealed class bwxxCameraController : Component
{
    /// <summary>Speed at which the camera moves to the planet, in units per second.</summary>
    const float MoveSpeed = 8;

    /// <summary>Speed at which <see cref="Camera.HalfHeight"/> grows before a round, in units per second.</summary>
    const float ZoomSpeed = 20;

    /// <summary>Seconds between moving to the planet and zooming out.</summary>
    const float PauseBeforeZoom = 0.3f;

    /// <summary>
    /// A fraction, not a distance: the camera moves by this part of the way from the planet to the rocket. At 1, the rocket would stay in
    /// the middle, and everything else would swing around it.
    /// </summary>
    public float moveDist = 0.08f;

    /// <summary>Smoothing rate per second. The higher it is, the faster the camera follows the rocket.</summary>
    public float lerpSpeed = 3;

    // Half the height of the visible area in the menu and during a round, in units.
    public float menuOrthoSize = 7;
    public float gameOrthoSize = 10.5f;

    /// <summary>Position of the camera in the menu. The planet is at (0, 0).</summary>
    public Vector2 menuCameraPos = new(-10.5f, 0);

    Camera Camera => Node.Get<Camera>()!;

    public void SetMenuView()
    {
        Stop();
        Node.Position2D = menuCameraPos;
        Camera.HalfHeight = menuOrthoSize;
    }

    void Stop()
    {
        StopCoroutines();
        this.StopTweens();
    }

    /// <param name="then">Called when the camera has arrived.</param>
    public void TransitionToGameView(Action then)
    {
        Stop();
        Run(Steps());

        IEnumerator<Wait> Steps()
        {
            var distanceToPlanet = Node.Position2D.Length(); // The planet is at (0, 0).
            var moveSeconds = distanceToPlanet / MoveSpeed;
            yield return Node.MoveToLocal(default, moveSeconds).Ease(Ease.Smooth);
            yield return Wait.Seconds(PauseBeforeZoom);
            var zoomSeconds = MathF.Abs(gameOrthoSize - Camera.HalfHeight) / ZoomSpeed;
            yield return this.Animate(from: Camera.HalfHeight, to: gameOrthoSize, zoomSeconds, size => Camera.HalfHeight = size);
            then();
        }
    }

    protected override void OnLateUpdate()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true } game) return;
        var planetPosition = Vector2.Zero;
        var goal = Vector2.Lerp(planetPosition, game.rocket.rocketSprite.Position2D, moveDist);
        Node.Position2D = Vector2.Lerp(Node.Position2D, goal, Smoothing.Fraction(lerpSpeed, Time.Delta));
    }
}

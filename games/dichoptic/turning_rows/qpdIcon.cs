namespace Whale.Dichoptic.TurningRows;

/// <summary>A picture that looks the same after half a rotation. Each tap rotates it by 45 degrees.</summary>
public sealed class qpdIcon : Drawable
{
    /// <summary>Number of taps that rotate the picture once around.</summary>
    public const int TapsPerTurn = 8;

    /// <summary>Number of taps after which the picture looks the same again.</summary>
    public const int TapsPerHalfTurn = TapsPerTurn / 2;

    const float DegreesPerTap = 360f / TapsPerTurn;

    /// <summary>Seconds between the end of a rotation and the check whether the row is complete.</summary>
    const float CheckDelay = 0.1f;

    public required Art picture;
    public required qpdIconSpawner spawner;
    public required IconRow row;

    /// <summary>Angle at which the picture is drawn, in degrees.</summary>
    float currentRotation;

    /// <summary>Counter-clockwise rotation of the picture, in units of 45 degrees. Each tap adds one.</summary>
    public required int direction { get; set; }

    public bool isRotating { get; private set; }

    protected override void OnCreate() => currentRotation = direction * DegreesPerTap;

    protected override void OnPointerPress()
    {
        var isRoundOver = !spawner.isSpawning;
        if (isRotating || isRoundOver) return;

        // A picture that looks like most others should stay as it is.
        var isRight = row.LooksLikeMost(this);
        // The child meant the picture that was here before, or hasn't seen yet that this one is right now.
        if (isRight && spawner.game.IsTapLate) return;

        isRotating = true;
        Sound.Play(Sounds.Turn);
        if (isRight) this.MarkWrong();

        var goalRotation = currentRotation + DegreesPerTap;
        var seconds = DegreesPerTap / spawner.rotationSpeed;
        this.Animate(currentRotation, goalRotation, seconds, angle => currentRotation = angle).Ease(Ease.Linear).Then(Rest);
    }

    /// <summary>Ends the rotation after a tap.</summary>
    void Rest()
    {
        isRotating = false;
        direction = (direction + 1) % TapsPerTurn;
        spawner.game.ExpectLateTaps(Game.SlowestReaction);
        After(CheckDelay, () => spawner.CheckRowComplete(row));
    }

    public bool LooksLike(qpdIcon other) => direction % TapsPerHalfTurn == other.direction % TapsPerHalfTurn;

    protected override void Draw(Painter painter)
    {
        painter.SetOrigin(Vector2.Zero, currentRotation);
        painter.Draw(picture, Rect.Around(Vector2.Zero, new(130)));
    }
}

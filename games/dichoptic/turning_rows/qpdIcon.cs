namespace Whale.Dichoptic.TurningRows;

/// <summary>A picture that looks the same after half a rotation. Each tap rotates it by 45 degrees.</summary>
public sealed class qpdIcon : Drawable
{
    /// <summary>Number of 45-degree steps in a full rotation.</summary>
    public const int StepsPerTurn = 8;

    /// <summary>Number of 45-degree steps after which the picture looks the same again.</summary>
    public const int StepsPerHalfTurn = StepsPerTurn / 2;

    const float DegreesPerStep = 360f / StepsPerTurn;

    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 200;

    public required Art picture;
    public required qpdIconSpawner spawner;
    public required IconRow row;

    /// <summary>Angle at which the picture is drawn, in degrees.</summary>
    float currentRotation;

    /// <summary>Counter-clockwise rotation of the picture, in steps of 45 degrees.</summary>
    public required int direction { get; set; }

    public bool isRotating { get; private set; }

    protected override void OnCreate() => currentRotation = direction * DegreesPerStep;

    protected override void OnPointerPress()
    {
        if (isRotating || !spawner.isSpawning) return;
        isRotating = true;
        Sound.Play(Sounds.Turn);
        // A picture that looks like most others should have stayed as it was.
        if (row.IsRight(this)) this.MarkWrong();

        var goalRotation = currentRotation + DegreesPerStep;
        var seconds = DegreesPerStep / rotationSpeed;
        this.Animate(currentRotation, goalRotation, seconds, angle => currentRotation = angle).Ease(Ease.Linear).Then(Rest);
    }

    /// <summary>Ends the rotation after a tap.</summary>
    void Rest()
    {
        isRotating = false;
        direction = (direction + 1) % StepsPerTurn;
        After(0.1f, () => spawner.CheckRowComplete(row));
    }

    public bool LooksLike(qpdIcon other) => direction % StepsPerHalfTurn == other.direction % StepsPerHalfTurn;

    protected override void Draw(Painter painter)
    {
        painter.SetOrigin(Vector2.Zero, currentRotation);
        painter.Draw(picture, Rect.Around(Vector2.Zero, new(130)));
    }
}

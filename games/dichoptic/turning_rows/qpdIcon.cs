namespace Whale.Dichoptic.TurningRows;

/// <summary>A picture that looks the same after half a rotation. Each tap rotates it by 45 degrees.</summary>
public sealed class qpdIcon : Drawable
{
    /// <summary>Number of 45-degree steps in a full rotation.</summary>
    public const int FullTurn = 8;
    public const int HalfTurn = FullTurn / 2;

    const float Degrees = 360f / FullTurn;

    /// <summary>Degrees per second.</summary>
    const float rotationSpeed = 200;

    public required Art picture;
    public required qpdIconSpawner spawner;
    public required IconRow row;

    float currentRotation;

    /// <summary>Counter-clockwise rotation of the picture, in steps of 45 degrees.</summary>
    public required int direction { get; set; }

    public bool isRotating { get; private set; }

    protected override void OnCreate() => currentRotation = direction * Degrees;

    protected override void OnPointerPress()
    {
        if (isRotating || !spawner.isSpawning) return;
        isRotating = true;
        Sound.Play(Sounds.Turn);
        if (row.IsRight(this)) this.MarkWrong();
        this.Animate(currentRotation, currentRotation + Degrees, Degrees / rotationSpeed, angle => currentRotation = angle)
            .Ease(Ease.Linear).Then(Rest);
    }

    public bool LooksLike(qpdIcon other) => direction % HalfTurn == other.direction % HalfTurn;

    void Rest()
    {
        (isRotating, direction) = (false, (direction + 1) % FullTurn);
        After(0.1f, () => spawner.CheckRowComplete(row));
    }

    protected override void Draw(Painter painter)
    {
        painter.SetOrigin(Vector2.Zero, currentRotation);
        painter.Draw(picture, Rect.Around(Vector2.Zero, new(130)));
    }
}

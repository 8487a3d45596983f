namespace Whale.Dichoptic.FriendEggs;

/// <summary>An egg in its nest. The egg that the child has to find hatches when it is tapped.</summary>
public sealed class ZpEgg : Component
{
    public const float Width = 2.5f;

    /// <summary>Seconds between the tap and the hatching.</summary>
    const float HatchDelay = 0.2f;

    /// <summary>Before the egg hatches, it is squeezed to this scale for a moment, so that the child sees at once that the tap counts.</summary>
    public float clickScaleEffect = 0.9f;

    public ZpGameManager game;

    /// <summary>Picture of the egg, and then of the animal that has hatched from it.</summary>
    public Picture picture;

    /// <summary>The animal that hatches from this egg. Null if this isn't the egg to find.</summary>
    Art? animal;

    public bool isCorrectEgg => animal != null;

    /// <summary>Whether the child has found this egg.</summary>
    public bool hasBeenClicked { get; private set; }

    /// <param name="animal">The animal that hatches from this egg, or null if this isn't the egg to find.</param>
    public void SetEgg(Art egg, Art? animal = null)
    {
        // The child may have left the previous round just before this egg hatched.
        CancelCalls();
        picture.StopTweens();
        this.animal = animal;
        hasBeenClicked = false;
        Show(egg);
        picture.Node.UniformScale = 0;
        picture.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.1f));
    }

    protected override void OnPointerPress()
    {
        if (!hasBeenClicked) game.OnEggClicked(this);
    }

    public void Hatch()
    {
        hasBeenClicked = true;
        picture.PunchScale(clickScaleEffect);
        After(HatchDelay, () =>
        {
            Show(animal!);
            picture.MarkCorrect();
        });
    }

    /// <summary>Shows a picture at the same width as the egg.</summary>
    void Show(Art art)
    {
        picture.Art = art;
        picture.Size = art.Size * Width / art.Size.X;
    }
}

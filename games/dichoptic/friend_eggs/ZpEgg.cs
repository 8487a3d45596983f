namespace Whale.Dichoptic.FriendEggs;

/// <summary>An egg in its nest. The egg that the child has to find hatches when it is tapped.</summary>
public sealed class ZpEgg : Component
{
    public const float Width = 2.5f;

    /// <summary>Seconds between the tap and the hatching.</summary>
    const float crackDelay = 0.2f;

    public ZpGameManager game;
    public Picture look;

    /// <summary>The animal that hatches from this egg. Null if this isn't the egg to find.</summary>
    Art? animal;

    bool hasBeenClicked;

    public bool isCorrectEgg => animal != null;

    public void SetEgg(Art egg, Art? animal = null)
    {
        CancelCalls();
        look.StopTweens();
        (this.animal, hasBeenClicked) = (animal, false);
        Show(egg);
        (look.Node.LocalPosition2D, look.Node.UniformScale) = (default, 0);
        look.ScaleTo(1, 0.4f).Ease(Ease.OutBack).Delay(Random.Range(0, 0.1f));
    }

    protected override void OnPointerPress()
    {
        if (hasBeenClicked) return;
        game.OnEggClicked(this);
    }

    public void Hatch()
    {
        hasBeenClicked = true;
        After(crackDelay, () =>
        {
            Show(animal!);
            look.MarkCorrect();
        });
    }

    void Show(Art art) => (look.Art, look.Size) = (art, art.Size * Width / art.Size.X);
}

namespace Whale.Jumps.WaveHopper;

/// <summary>Lets the child choose which animal hops.</summary>
public sealed class SelectCharacter : Component
{
    static readonly Art[] sprites =
    [
        Art.Emoji("frog"), Art.Emoji("panda"), Art.Emoji("fox"), Art.Emoji("rabbit-face"),
        Art.Emoji("cat-face"), Art.Emoji("pig-face"), Art.Emoji("tiger-face"), Art.Emoji("monkey-face"),
    ];

    /// <summary>Shows the chosen animal on the start page.</summary>
    public Picture preview;

    /// <summary>Shows the chosen animal in the game.</summary>
    public Picture ball;

    public Button prevBtn, nextBtn;

    /// <summary>Index of the chosen animal.</summary>
    int index;

    protected override void OnStart()
    {
        prevBtn.OnClick(() => Choose(index - 1));
        nextBtn.OnClick(() => Choose(index + 1));
        Choose(0);
    }

    void Choose(int number)
    {
        // The last animal is followed by the first one.
        index = (number + sprites.Length) % sprites.Length;
        preview.Art = sprites[index];
        ball.Art = sprites[index];
        preview.PunchScale();
    }
}

namespace Whale.Jumps.WaveHopper;

/// <summary>Lets the child choose which animal hops.</summary>
public sealed class SelectCharacter : Component
{
    static readonly Art[] sprites = [.. new[] { "frog", "panda", "fox", "rabbit-face", "cat-face", "pig-face", "tiger-face", "monkey-face" }.Select(Art.Emoji)];

    public Picture preview, ball;
    public Button prevBtn, nextBtn;

    int index;

    protected override void OnStart()
    {
        prevBtn.OnClick(() => Choose(index - 1));
        nextBtn.OnClick(() => Choose(index + 1));
        Choose(0);
    }

    void Choose(int number)
    {
        index = (number + sprites.Length) % sprites.Length;
        preview.Art = ball.Art = sprites[index];
        preview.PunchScale();
    }
}

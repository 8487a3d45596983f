namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>
/// Keeps the label on its node up to date. When the text changes, the old one fades out, and then the new one fades in. An empty label is
/// invisible.
/// </summary>
sealed class FadingText(Func<string> getText) : Component
{
    /// <summary>Seconds in which a text disappears or appears.</summary>
    const float FadeSeconds = 0.25f;

    /// <summary>The latest text. The label shows it as soon as the previous one has disappeared.</summary>
    string text = "";

    protected override void OnCreate()
    {
        text = Node.Get<Label>()!.Text;
        Node.Add(new FadeGroup { Alpha = AlphaOf(text) });
    }

    protected override void OnUpdate()
    {
        var newText = getText();
        if (newText == text) return;
        text = newText;
        var fadeOut = Node.FadeTo(0, FadeSeconds).Then(() => Node.SetText(newText));
        fadeOut.ThenStart(Node.FadeTo(AlphaOf(newText), FadeSeconds));
    }

    static float AlphaOf(string text) => text == "" ? 0 : 1;
}

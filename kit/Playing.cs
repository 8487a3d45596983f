namespace Whale.Kit;

/// <summary>What a game does again and again with the things that its scene gave it. A thing that the scene left out is skipped.</summary>
public static class Playing
{
    public static void OnClick(this Button? button, Action call)
    {
        if (button) button.Clicked.Add(call);
    }

    /// <summary>Changes a text, or the text of a button or of whatever else has one.</summary>
    public static void SetText(this Entity? thing, string text)
    {
        if (thing && thing.ToNode().GetBelow<Label>() is { } label) label.Text = text;
    }

    /// <summary>Shows one of some panels and hides the others.</summary>
    public static void ShowOnly(this Node? shown, params ReadOnlySpan<Node?> panels)
    {
        foreach (var panel in panels)
            if (panel && panel != shown) panel.Hide();
        if (shown) shown.Show();
    }
}

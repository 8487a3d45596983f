namespace Whale.Kit;

/// <summary>Shortcuts for common operations on the elements of a scene.</summary>
public static class GameExtensions
{
    /// <summary>Calls a method when the button is clicked, in addition to those that it calls already.</summary>
    public static void OnClick(this Button button, Action call) => button.Clicked.Add(call);

    /// <summary>Calls a method as soon as the button is pressed. <see cref="OnClick"/> waits until the button is released.</summary>
    public static void OnPress(this Button button, Action call) => button.Pressed.Add(call);

    /// <summary>
    /// Calls a method each time that an object of a 2D world has left the window. An object that appears outside has to enter the window
    /// first.
    /// </summary>
    public static void OnLeaveView(this Entity entity, Action call) => entity.ToNode().Add(new ViewWatch(call));

    /// <summary>
    /// Lets the player drag a UI element onto one of several drop targets. The element returns to its old position unless
    /// <paramref name="take"/> returns true for the drop target.
    /// </summary>
    public static void OnDrop<T>(this Entity entity, IEnumerable<T> targets, Func<T, bool> take) where T : Entity
    {
        var node = entity.ToNode();
        node.Add(new Drag(TryDrop));

        bool TryDrop() => Drag.FindTarget(node, targets) is { } target && take(target);
    }

    /// <summary>Changes the text of a label, or of the first label on an element such as a button.</summary>
    public static void SetText(this Entity entity, string text)
    {
        var label = entity as Label ?? entity.ToNode().GetInChildren<Label>()!;
        label.Text = text;
    }

    /// <summary>Changes the picture of an element, such as a button.</summary>
    public static void SetPicture(this Entity entity, Art art)
    {
        var picture = entity.ToNode().GetInChildren<Picture>()!;
        picture.Art = art;
    }

    /// <summary>Returns the picture on a button.</summary>
    public static Picture Icon(this Button button) => button.Node.GetInChildren<Picture>()!;

    /// <summary>Formats seconds as minutes and seconds: 75.9 is 01:15.</summary>
    public static string ToClock(this float seconds)
    {
        var wholeSeconds = (int)seconds;
        return $"{wholeSeconds / 60:00}:{wholeSeconds % 60:00}";
    }

    /// <summary>
    /// Opens one of the <see cref="Pages"/>. Going back then calls <paramref name="back"/>, or by default returns to the previous page.
    /// </summary>
    public static void Open(this Node page, Action? back = null) => Pages.Of(page).Open(page, back);

    /// <summary>Closes one of the <see cref="Pages"/> and returns to the previous one.</summary>
    public static void Close(this Node page) => Pages.Of(page).Close(page);

    /// <summary>Whether one of the <see cref="Pages"/> is open, and no other page or popup covers it.</summary>
    public static bool IsOpen(this Node page) => Pages.Of(page).IsOpen(page);

    /// <summary>Shows a panel, and hides every other panel in the list.</summary>
    public static void ShowInsteadOf(this Node shown, params ReadOnlySpan<Node> panels)
    {
        foreach (var panel in panels)
            if (panel != shown) panel.Hide();
        shown.Show();
    }

    /// <summary>
    /// Shows an element for this many seconds, or by default for as long as its text takes to read. Opening another page hides the element
    /// early.
    /// </summary>
    public static void ShowBriefly(this Entity entity, float? seconds = null)
    {
        var node = entity.ToNode();
        node.Show();
        node.PunchScale();
        var shownSeconds = seconds ?? Effects.SecondsToRead(node.GetInChildren<Label>()!.Text);
        node.GetOrAdd<HideAfterDelay>().Begin(shownSeconds);
    }

    /// <summary>
    /// Highlights the chosen button, and removes the highlight from every other button in the list. If the chosen button is null, none is
    /// highlighted.
    /// </summary>
    public static void HighlightAmong(this Button? chosen, params ReadOnlySpan<Button> buttons)
    {
        foreach (var button in buttons) button.Node.Get<ButtonLook>()!.IsChosen = false;
        if (chosen) chosen.Node.Get<ButtonLook>()!.IsChosen = true;
    }
}

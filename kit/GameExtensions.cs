namespace Whale.Kit;

/// <summary>Shortcuts for what games often do with the elements of their scene.</summary>
public static class GameExtensions
{
    public static void OnClick(this Button button, Action call) => button.Clicked.Add(call);

    /// <summary>Calls a method as soon as the button is pressed, and not only when it is released.</summary>
    public static void OnPress(this Button button, Action call) => button.Pressed.Add(call);

    /// <summary>Calls a method when an object of a 2D world has left the window.</summary>
    public static void OnLeaveView(this Entity entity, Action call) => entity.ToNode().Add(new ViewWatch(call));

    /// <summary>
    /// Lets the player drag a UI element onto one of several goals. It returns to its position unless <paramref name="take"/> returns true.
    /// </summary>
    public static void OnDrop<T>(this Entity entity, IEnumerable<T> goals, Func<T, bool> take) where T : Entity
    {
        var node = entity.ToNode();
        node.Add(new Drag(() => Drag.Reached(node, goals) is { } goal && take(goal)));
    }

    /// <summary>Changes the text of a label, a button or any other element that contains one.</summary>
    public static void SetText(this Entity entity, string text) => (entity as Label ?? entity.ToNode().GetInChildren<Label>()!).Text = text;

    /// <summary>Changes the picture of a button or of any other element that contains one.</summary>
    public static void SetPicture(this Entity entity, Art art) => entity.ToNode().GetInChildren<Picture>()!.Art = art;

    /// <summary>
    /// Returns the picture on a button. If a touch anywhere does the same as the button, pass the picture to <see cref="Game.Guide"/>. Then
    /// any touch counts as having followed the hand.
    /// </summary>
    public static Picture Sign(this Button button) => button.Node.GetInChildren<Picture>()!;

    /// <summary>Formats seconds as minutes and seconds: 75.9 is 01:15.</summary>
    public static string ToClock(this float seconds) => $"{(int)seconds / 60:00}:{(int)seconds % 60:00}";

    /// <summary>
    /// Opens one of the <see cref="Pages"/>. The back key then calls <paramref name="back"/>, or by default returns to the page before.
    /// </summary>
    public static void Open(this Node page, Action? back = null) => Pages.Of(page).Open(page, back);

    /// <summary>Returns from one of the <see cref="Pages"/> to the page before it.</summary>
    public static void Close(this Node page) => Pages.Of(page).Close(page);

    /// <summary>Shows a panel and hides the others, which may include it. Called on null, it hides all of them.</summary>
    public static void ShowInsteadOf(this Node? shown, params ReadOnlySpan<Node> others)
    {
        foreach (var other in others)
            if (other != shown) other.Hide();
        if (shown) shown.Show();
    }

    /// <summary>
    /// Shows an element for this many seconds, or a text for as long as it takes to read. The element is hidden at once when another page
    /// opens, but not when the round ends.
    /// </summary>
    public static void ShowBriefly(this Entity entity, float? seconds = null)
    {
        var node = entity.ToNode();
        node.Show();
        node.Pop();
        node.GetOrAdd<HideAfterDelay>().Begin(seconds ?? Effects.SecondsToRead(node.GetInChildren<Label>()!.Text));
    }

    /// <summary>
    /// Marks a button as the chosen one, and unmarks the others, which may include it. Called on null, it unmarks all of them.
    /// </summary>
    public static void ChooseInsteadOf(this Button? chosen, params ReadOnlySpan<Button> others)
    {
        foreach (var other in others) other.Node.Get<ButtonLook>()!.IsChosen = false;
        if (chosen) chosen.Node.Get<ButtonLook>()!.IsChosen = true;
    }
}

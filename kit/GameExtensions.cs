namespace Whale.Kit;

/// <summary>What a game does again and again with the things that its scene gave it.</summary>
public static class GameExtensions
{
    public static void OnClick(this Button button, Action call) => button.Clicked.Add(call);

    /// <summary>For what has to happen on the spot, and not when the finger is lifted.</summary>
    public static void OnPress(this Button button, Action call) => button.Pressed.Add(call);

    /// <summary>Tells when a thing of a flat world was in the window and isn't any more.</summary>
    public static void OnLeaveView(this Entity entity, Action call) => entity.ToNode().Add(new ViewWatch(call));

    /// <summary>
    /// Lets the player drag a thing of the interface onto one of some others. It goes back, unless the call returns that it was taken.
    /// </summary>
    public static void OnDrop<T>(this Entity entity, IEnumerable<T> goals, Func<T, bool> take) where T : Entity
    {
        var node = entity.ToNode();
        node.Add(new Drag(() => Drag.Reached(node, goals) is { } goal && take(goal)));
    }

    /// <summary>Changes a text, or the text of a button or of whatever else has one.</summary>
    public static void SetText(this Entity entity, string text) => (entity as Label ?? entity.ToNode().GetInChildren<Label>()!).Text = text;

    /// <summary>Changes a picture, or the picture of a button or of whatever else has one.</summary>
    public static void SetPicture(this Entity entity, Art art) => entity.ToNode().GetInChildren<Picture>()!.Art = art;

    /// <summary>
    /// The picture on a button. Where a finger on the game does the same as the button, the hand of <see cref="Game.Guide"/> points there:
    /// then any touch has followed it.
    /// </summary>
    public static Picture Sign(this Button button) => button.Node.GetInChildren<Picture>()!;

    /// <summary>Seconds as a clock shows them: 75.9 is 01:15.</summary>
    public static string ToClock(this float seconds) => $"{(int)seconds / 60:00}:{(int)seconds % 60:00}";

    /// <summary>Turns to one of the <see cref="Pages"/>. The back key then does what is said here, or leads to the page before.</summary>
    public static void Open(this Node page, Action? back = null) => Pages.Of(page).Open(page, back);

    /// <summary>Goes back from one of the <see cref="Pages"/> to the page before it, which goes on.</summary>
    public static void Close(this Node page) => Pages.Of(page).Close(page);

    /// <summary>Shows a panel and hides the others; it may be among them. Nothing hides all.</summary>
    public static void ShowInsteadOf(this Node? shown, params ReadOnlySpan<Node> others)
    {
        foreach (var other in others)
            if (other != shown) other.Hide();
        if (shown) shown.Show();
    }

    /// <summary>
    /// Shows a thing for so many seconds, or a text for as long as it takes to read. It goes by itself, also when the round has ended
    /// before, and at once when another page opens.
    /// </summary>
    public static void ShowBriefly(this Entity entity, float? seconds = null)
    {
        var node = entity.ToNode();
        node.Show();
        node.Pop();
        node.GetOrAdd<HideAfterDelay>().Begin(seconds ?? Effects.SecondsToRead(node.GetInChildren<Label>()!.Text));
    }

    /// <summary>Marks a button as the chosen one, and no other; it may be among them. Nothing marks none.</summary>
    public static void ChooseInsteadOf(this Button? chosen, params ReadOnlySpan<Button> others)
    {
        foreach (var other in others) other.Node.Get<ButtonLook>()!.IsChosen = false;
        if (chosen) chosen.Node.Get<ButtonLook>()!.IsChosen = true;
    }
}

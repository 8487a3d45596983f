namespace Whale.Frame;

/// <summary>Lets a child choose a game by keyboard: the left and right arrow keys highlight one, and the enter key opens it.</summary>
sealed class GameKeys : Component
{
    protected override void OnUpdate()
    {
        if (Input.WasPressed(Key.Right)) Highlight(1);
        if (Input.WasPressed(Key.Left)) Highlight(-1);
    }

    /// <param name="step">Offset from the highlighted game. If no game is highlighted, the first one is chosen.</param>
    void Highlight(int step)
    {
        Button[] games = [.. Node.Children.Where(icon => icon.IsActive).Select(icon => icon.Get<Button>()!)];
        if (games.Length == 0) return;
        // The highlighted game is the one with a shortcut. If there is none, the index is -1.
        var oldIndex = Array.FindIndex(games, game => game.Shortcuts.Length > 0);
        var newIndex = Math.Clamp(oldIndex + step, 0, games.Length - 1);
        foreach (var game in games) game.Shortcuts = [];
        games[newIndex].Shortcuts = [Key.Enter];
        games[newIndex].HighlightAmong(games);
    }
}

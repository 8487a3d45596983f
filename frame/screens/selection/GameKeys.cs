namespace Whale.Frame;

/// <summary>Lets a child choose a game by keyboard: the left and right arrow keys highlight one, and the enter key opens it.</summary>
sealed class GameKeys : Component
{
    protected override void OnUpdate()
    {
        if (Input.WasPressed(Key.Right)) Choose(1);
        if (Input.WasPressed(Key.Left)) Choose(-1);
    }

    /// <param name="step">Offset from the highlighted game. If no game is highlighted, the first one is chosen.</param>
    void Choose(int step)
    {
        Button[] games = [.. Node.Children.Where(icon => icon.IsActive).Select(icon => icon.Get<Button>()!)];
        if (games.Length == 0) return;
        var index = Array.FindIndex(games, game => game.Shortcuts.Length > 0);
        foreach (var game in games) game.Shortcuts = [];
        var chosen = games[Math.Clamp(index + step, 0, games.Length - 1)];
        chosen.Shortcuts = [Key.Enter];
        chosen.ChooseInsteadOf(games);
    }
}

namespace Whale.TapGames.StopWatch;

/// <summary>The ten-second challenge: a dial in the middle, a button to start it and one to stop it.</summary>
public sealed class StopWatchScene : GameScene
{
    protected override void Build()
    {
        var game = Add<ShiMiaoTiaoZhan>();
        game.timerText = NumberLabel("00.0000");
        game.timerText.FontSize = 115; // After each try, the digits grow, but stay within the ring of beads.

        var dial = Drawing(new Dial { Game = game, Number = game.timerText }, 900, 900);
        dial.AddElement(game.praiseText = Title("停在 10 秒！")).At(0, 210); // Before the first try, it shows the task instead of praise.
        dial.AddElement(game.missText = Text("")).At(0, -150);
        dial.AddElement(game.medal = Picture(Art.Emoji("1st-place-medal"), 170)).At(0, -260);
        dial.AddElement(game.timerText);

        // Both buttons can have the same key, because at most one of them is enabled at a time.
        game.startTimerBtn = PictureButton(Icons.Play, "开始", Theme.Green, game.OnClickStartTimer).WithKey(Key.Space);
        game.stopTimerBtn = PictureButton(Art.Emoji("raised-hand"), "停！", Theme.Red).WithKey(Key.Space);
        // The stopwatch stops as soon as the button is pressed, not when it is released.
        game.stopTimerBtn.OnPress(game.OnClickStopTimer);

        Pages(
            Panel("十秒挑战",
                Drawing(new StoppingDemo(), 900, 420),
                Text("转到星星时点“停”，正好十秒！"),
                Row(LeaveButton(), Button(Icons.Play, "开始", click: game.Play))),
            game.gamePanel = Layer(
                dial,
                game.closestText = Counter(Art.Emoji("trophy"), "?").At(Anchor.BottomRight),
                game.startTimerBtn.Sized(340, 340).At(Anchor.Left),
                game.stopTimerBtn.Sized(340, 340).At(Anchor.Right)),
            game.winPanel = Panel("正好十秒！",
                Picture(Art.Emoji("trophy"), 260),
                Text("太厉害了，刚刚好！"),
                Row(LeaveButton(), Button(Icons.Again, "再玩一次", click: game.Play))));
    }

    Button LeaveButton() => Button(Icons.Left, "退出", Theme.Blue, () => World.LeaveGame());
}

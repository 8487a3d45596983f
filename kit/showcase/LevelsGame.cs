namespace Whale.Kit.Showcase;

public sealed class LevelsGame : Game
{
    public Levels levels;
    public Node winPanel;

    protected override void Begin() { }

    public void Win()
    {
        if (!IsPlaying) return;
        Win(winPanel, after: 0);
        levels.SaveWin();
    }
}

namespace Whale.Characters;

/// <summary>Leads from the first page through a run to its result, and on to the next run.</summary>
public abstract class RunManager : Component
{
    public Node startPanel, gamePanel, overPanel, soundPage;
    public Button startButton, againButton;

    public RunState GameState { get; private set; }

    /// <summary>Seconds in which the end is seen before the result covers it.</summary>
    protected virtual float Farewell => 1;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        againButton.OnClick(StartGame);
        Prepare();
    }

    /// <summary>The first page, and a new way behind it.</summary>
    public void Prepare()
    {
        PrepareRun();
        startPanel.Open();
    }

    protected void StartGame()
    {
        if (GameState != RunState.Prepare) PrepareRun();
        GameState = RunState.Playing;
        gamePanel.Open(back: Prepare);
        Begin();
    }

    void PrepareRun()
    {
        CancelAll();
        GameState = RunState.Prepare;
        ScoreManager.Instance!.Reset();
        LayAnew();
    }

    /// <summary>Makes all ready for a run, which hasn't begun yet.</summary>
    protected abstract void LayAnew();

    protected abstract void Begin();

    protected void GameOver()
    {
        CancelAll();
        GameState = RunState.GameOver;
        Sound.Play(Sounds.Lose);
        After(Farewell, () => overPanel.Open(back: Prepare));
    }
}

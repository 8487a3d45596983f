using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>The start panel with its options, what is read during a run, and the panel at its end.</summary>
public sealed class vx_UIManager : Component
{
    public Node BeginAnim, MenuAnim, GamePanel;

    /// <summary>Shown at the end of a run that set a new best.</summary>
    public Node NewHighScoreAnim;

    public Button startButton, againButton, homeButton;
    public Toggle audioToggle, qualityToggle;
    public Slider volumeSlider;
    public Label ScoreText, InstructionText, FinalScoreText, BestScoreText;

    /// <summary>Whether the plainer look was chosen.</summary>
    bool quality;

    bool audioEnable;

    protected override void OnStart()
    {
        audioEnable = Settings.GetBool(KeyMasters.Sound, true);
        quality = Settings.GetBool(KeyMasters.Quality, false);
        vx_GameManager.Instance!.ChangeQualityGame(quality);
        var volume = Settings.GetFloat(KeyMasters.Volume, 1);
        audioToggle.IsOn = audioEnable;
        qualityToggle.IsOn = !quality;
        volumeSlider.Value = volume;
        SetVolume(volume);

        audioToggle.Changed.Add(_ => SetAudioEnable());
        qualityToggle.Changed.Add(_ => SetQuality());
        volumeSlider.Changed.Add(SetVolume);
        startButton.OnClick(StartGame);
        againButton.OnClick(StartGame);
        homeButton.OnClick(OnPlayAgain);

        vx_Event.Global.AddListener<OnStartPlay>(_ => ShowRun());
        vx_Event.Global.AddListener<OnPoint>(happened => ShowPoint(happened.Point));
        vx_Event.Global.AddListener<OnFailGame>(_ => EndRun());
        vx_Event.Global.AddListener<OnNewHighScore>(_ => After(3.5f, ShowNewBest));
        OnPlayAgain();
    }

    static void StartGame() => vx_GameManager.Instance!.StartGame();

    // ---- Options ----

    public void SetQuality()
    {
        quality = !quality;
        vx_GameManager.Instance!.ChangeQualityGame(quality);
        Settings.SetBool(KeyMasters.Quality, quality);
    }

    public void SetAudioEnable()
    {
        audioEnable = !audioEnable;
        Settings.SetBool(KeyMasters.Sound, audioEnable);
        SetVolume(Settings.GetFloat(KeyMasters.Volume, 1));
    }

    public void SetVolume(float volume)
    {
        Settings.Set(KeyMasters.Volume, volume);
        Sound.Volume = audioEnable ? volume : 0;
    }

    // ---- Screens ----

    /// <summary>Back to the start panel.</summary>
    public void OnPlayAgain()
    {
        CancelAll();
        BeginAnim.ShowInsteadOf(MenuAnim, GamePanel);
    }

    void ShowRun()
    {
        CancelAll();
        GamePanel.ShowInsteadOf(BeginAnim, MenuAnim);
        NewHighScoreAnim.Hide();
        InstructionText.StopTweens();
        InstructionText.Node.GetOrAdd<Group>().Alpha = 0;
        InstructionText.FadeTo(1, 0.5f).Then(InstructionText.FadeTo(0, 1).Delay(3));
    }

    void ShowPoint(int point)
    {
        ScoreText.Text = $"{point}";
        if (point > 0) ScoreText.Pop(1.4f);
    }

    void EndRun()
    {
        GamePanel.Hide();
        FinalScoreText.Text = $"{vx_GameManager.Instance!.progresiveScore}";
        BestScoreText.Text = $"最高 {Settings.GetInt(KeyMasters.BestScoreProgresive)}";
        After(1.5f, ShowMenu);
    }

    void ShowMenu() => MenuAnim.Show();

    void ShowNewBest()
    {
        NewHighScoreAnim.Show();
        NewHighScoreAnim.Zoom = 0;
        NewHighScoreAnim.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        Celebrate();
    }
}

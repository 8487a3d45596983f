namespace Whale.TapGames.RisingBall;

/// <summary>The ball: it bounces on the platform below it and falls through its gap, until it touches something red.</summary>
public sealed class Player : Game
{
    public const float Radius = 0.34f;

    const float Gravity = 9;

    /// <summary>Units a second, as seen from the platform.</summary>
    const float Bounce = 3.6f;

    public Node overPanel, field;
    public Label textScore, finalText;
    public pingtai platforms;
    public Rotate tower;
    public Follower view;

    float fall;
    int inOneFall;

    public int score { get; private set; }

    protected override void Prepare()
    {
        this.StopTweens();
        tower.Reset();
        platforms.Begin();
        ShowField();
        view.JumpThere();
        (score, fall, inOneFall) = (0, 0, 0);
        (Node.Position, Node.Zoom) = (new(0, 1.2f, -Props.RingMiddle), 1);
        ShowScore();
    }

    protected override void Begin()
    {
        tower.IsEnabled = true;
        var grip = platforms.Platforms[0].Node.AddChild("Grip");
        grip.LocalPosition = new(-1.2f, 0, -2.4f);
        grip.MoveTo3D(new(0.6f, 0, -2.4f), 1.4f).Repeat();
        PointAt(grip, isTime: () => true);
    }

    /// <summary>What stays in view goes with the platforms.</summary>
    void ShowField() => field.Position = new(0, platforms.Top, 0);

    void ShowScore() => textScore.Text = $"得分：{score}";

    protected override void OnUpdate()
    {
        ShowField();
        if (!IsPlaying) return;
        platforms.Rise(pingtai.SpeedAt(score) * Time.Delta, Node.Position.Y);
        fall += Gravity * Time.Delta;
        Node.Position -= new Vector3(0, fall * Time.Delta, 0);
        var next = platforms.Platforms[0];
        if (Node.Position.Y + Radius > platforms.Top) GameOver();
        else if (fall > 0 && IsReached(next)) Meet(next);
    }

    bool IsReached(Platform platform) => Node.Position.Y - Radius < platform.Node.Position.Y + Props.Thickness / 2;

    void Meet(Platform platform)
    {
        if (platform.PartAt(tower.Turned) == Part.Gap)
        {
            AddScore(platform);
            return;
        }
        Node.Position = Node.Position with { Y = platform.Node.Position.Y + Props.Thickness / 2 + Radius };
        if (platform.PartAt(tower.Turned) == Part.Enmy) GameOver();
        else Jump();
    }

    void Jump()
    {
        (fall, inOneFall) = (-Bounce, 0);
        Sound.Play(Sounds.Bounce(2), 0.6f);
        Node.LocalScale = new(1.25f, 0.7f, 1.25f);
        this.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void AddScore(Platform platform)
    {
        score++;
        ShowScore();
        textScore.Pop();
        this.Say("+1");
        Sound.Play(Sounds.Combo(++inOneFall));
        platforms.Recycle(platform);
    }

    void GameOver()
    {
        if (!Lose(overPanel, who: this)) return;
        tower.IsEnabled = false;
        finalText.Text = $"{score}";
        this.Burst(look: BurstLook.Puff);
        Node.Shake(0.3f);
    }
}

namespace Whale.TapGames.RisingBall;

/// <summary>The ball: it bounces on the platform below it and falls through its gap, until it touches something red.</summary>
public sealed class Player : Game
{
    public const float Radius = 0.34f;

    const float Gravity = 9;

    /// <summary>Units a second, as seen from the platform.</summary>
    const float Bounce = 3.6f;

    /// <summary>So many points below the red thorns a platform is near them, and a hand helps for so many points of the score.</summary>
    const float Near = 2.4f;

    const int Beginning = 10;

    /// <summary>Of the hand that shows how to turn: from the middle of the tower, in points of the screen.</summary>
    const float HandReach = 130, HandDepth = 90, HandSeconds = 1.4f;

    public Node overPanel, field, thorns;
    public Label textScore, finalText;
    public pingtai platforms;
    public Rotate tower;
    public Follower view;

    float fall;
    int inOneFall;

    /// <summary>The one on which the hand was last.</summary>
    Platform? shown;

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
        ShowWay(platforms.Platforms[0]);
    }

    /// <summary>Lets a hand turn the nearer gap below the ball.</summary>
    void ShowWay(Platform platform)
    {
        shown = platform;
        var way = platform.WayToGap(tower.Turned);
        PointAt(platform, isTime: () => true, beside: () => new(way * float.Lerp(-HandReach, HandReach, (float)(Time.Now / HandSeconds % 1)), -HandDepth));
    }

    /// <summary>Who lets a platform rise to the thorns sees them tremble, and what to do.</summary>
    void Warn(Platform platform)
    {
        if (score >= Beginning || platform == shown || platforms.Top - platform.Node.Position.Y > Near) return;
        thorns.Shake(0.2f, 1);
        Sound.Play(Sounds.Clock);
        ShowWay(platform);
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
        Warn(next);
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

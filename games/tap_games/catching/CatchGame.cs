namespace Whale.TapGames.Catching;

/// <summary>Objects fall from the sky, and the child catches them without a time limit. The objects are children of this node.</summary>
public abstract class CatchGame : Game
{
    /// <summary>The character that catches the objects, such as a treasure chest with a face.</summary>
    public Catcher catcher;

    public Label scoreText;

    /// <summary>Time at which the round began.</summary>
    double roundStart;

    public int score { get; private set; }

    /// <summary>Seconds since the round began.</summary>
    protected float RoundSeconds => (float)(Time.Now - roundStart);

    /// <summary>Seconds until the next object falls.</summary>
    protected abstract float DropInterval { get; }

    /// <summary>While this many objects are in the air, no other one falls.</summary>
    protected abstract int MaxInAir { get; }

    /// <summary>Lets an object fall.</summary>
    protected abstract void Drop();

    /// <summary>Called when an object touches the catcher.</summary>
    protected abstract void Catch(Node node);

    protected abstract string FormatScore(int score);

    protected override void OnCreate() => catcher.Caught.Add(Catch);

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        catcher.IsEnabled = false;
        SetScore(0);
    }

    protected override void Begin()
    {
        roundStart = Time.Now;
        catcher.IsEnabled = true;
        Run(DropItems());
    }

    /// <summary>Lets one object after another fall, until the end of the round stops this coroutine.</summary>
    IEnumerator<Wait> DropItems()
    {
        while (true)
        {
            yield return Wait.Seconds(DropInterval);
            if (Node.Children.Count < MaxInAir) Drop();
        }
    }

    /// <summary>Returns a random position above the window, so that nobody sees an object appear.</summary>
    /// <param name="maxX">Largest horizontal distance from the middle.</param>
    protected Vector3 RandomDropPosition(float maxX)
    {
        var x = Random.Range(-maxX, maxX);
        var y = VisibleArea.Window(World).Max.Y + 1;
        return new(x, y, 0);
    }

    /// <summary>Adds points to the score, and shows them at a node.</summary>
    protected void AddPoints(int points, Node node)
    {
        SetScore(score + points);
        scoreText.PunchScale();
        node.ShowFloatingText($"+{points}");
    }

    void SetScore(int newScore)
    {
        score = newScore;
        scoreText.Text = FormatScore(score);
    }
}

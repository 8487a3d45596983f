namespace Whale.TapGames.Catching;

/// <summary>Objects fall from the sky, and the child catches them without a time limit. The objects are children of this node.</summary>
public abstract class CatchGame : Game
{
    public Catcher catcher;
    public Label scoreText;

    double begin;

    public int score { get; private set; }

    /// <summary>Seconds since the round began.</summary>
    protected float Seconds => (float)(Time.Now - begin);

    /// <summary>Seconds until the next object falls.</summary>
    protected abstract float DropInterval { get; }

    protected virtual int MaxInAir => int.MaxValue;

    /// <summary>Returns a random position above the window, so that nobody sees an object appear.</summary>
    protected Vector3 AboveWindow(float reach) => new(Random.Range(-reach, reach), VisibleArea.Window(World).Max.Y + 1, 0);

    protected abstract void Drop();
    protected abstract void Catch(Node node);
    protected abstract string FormatScore(int score);

    protected override void OnCreate() => catcher.Caught.Add(Catch);

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        catcher.IsEnabled = false;
        ShowScore(0);
    }

    protected override void Begin()
    {
        begin = Time.Now;
        catcher.IsEnabled = true;
        Run(DropItems());
    }

    IEnumerator<Wait> DropItems()
    {
        while (true)
        {
            yield return Wait.Seconds(DropInterval);
            if (Node.Children.Count < MaxInAir) Drop();
        }
    }

    protected void Earn(int points, Node node)
    {
        ShowScore(score + points);
        scoreText.PunchScale();
        node.ShowFloatingText($"+{points}");
    }

    void ShowScore(int points) => scoreText.Text = FormatScore(score = points);
}

namespace Whale.Characters;

/// <summary>Keeps a counter at the points of the run.</summary>
sealed class ScoreOnCounter : Component
{
    protected override void OnStart()
    {
        var score = ScoreManager.Instance!;
        Node.SetText($"{score.Score}");
        score.ScoreUpdated.Add(points =>
        {
            Node.SetText($"{points}");
            if (points > 0) Node.Pop(1.1f);
        });
    }
}

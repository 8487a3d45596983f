using Whale.Vision.RedBlue;

namespace Whale.Vision.WhaleClimb;

/// <summary>Keeps its height and goes aside step by step, while its red and its blue half slowly part and meet.</summary>
public sealed class jhcccWhale : Component
{
    public required Picture redWhale, blueWhale;

    /// <summary>The length of a step, and how fast it is taken.</summary>
    public float moveDistance = 1, moveSpeed = 5;

    public float minX = -8, maxX = 8;

    /// <summary>Units a second, of each half.</summary>
    public float childMoveSpeed = 0.1f;

    float targetX, parted;
    Routine? childMovement;

    public void MoveLeft() => Step(-moveDistance);
    public void MoveRight() => Step(moveDistance);

    public void StartChildMovement(float gather, float separate)
    {
        childMovement?.Stop();
        childMovement = Run(PartAndMeet(gather, 0, -separate, 0));
    }

    /// <summary>Gives it another size, whatever it had before.</summary>
    public void ApplyPowerUp(float scale)
    {
        Log.Info($"小鲸鱼缩放: {scale}x");
        Node.Zoom = scale;
        redWhale.Pop();
        blueWhale.Pop();
    }

    public void ResetWhale()
    {
        childMovement?.Stop();
        Part(0);
        Node.Zoom = 1;
        targetX = 0;
        Node.Position2D = Node.Position2D with { X = 0 };
    }

    protected override void OnUpdate()
    {
        var place = Node.Position2D;
        Node.Position2D = place with { X = Towards(targetX, place.X, moveSpeed) };
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<jhcccPowerUp>() is { } powerUp) powerUp.ApplyEffect(this);
        else if (contact.Node.GetAbove<jhcccObstacle>() is { }) jhcccGameManager.Instance?.GameOver();
    }

    /// <summary>A step that is asked for while another one is taken is lost.</summary>
    void Step(float way)
    {
        if (Node.Position.X == targetX) targetX = Math.Clamp(targetX + way, minX, maxX);
    }

    IEnumerator<Wait> PartAndMeet(params float[] turns)
    {
        for (var i = 0; ; i++)
        {
            do
            {
                yield return Wait.NextFrame;
                Part(Towards(turns[i % turns.Length], parted, childMoveSpeed));
            }
            while (parted != turns[i % turns.Length]);
        }
    }

    void Part(float distance)
    {
        parted = distance;
        Pair.Part(redWhale, blueWhale, distance);
    }

    /// <summary>Where a thing is one frame later that goes to its goal at an even speed.</summary>
    float Towards(float goal, float place, float speed) =>
        MathF.Abs(goal - place) <= speed * Time.Delta ? goal : place + MathF.Sign(goal - place) * speed * Time.Delta;
}

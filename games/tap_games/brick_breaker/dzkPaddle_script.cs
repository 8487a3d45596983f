using System.Numerics;

namespace Whale.TapGames.BrickBreaker;

/// <summary>Moves by steps while one of its buttons is held down.</summary>
public sealed class dzkPaddle_script : Component
{
    public dzkBoundary boundary;
    public float moveDistance = 1;
    public float moveInterval = 0.1f;
    public Button? leftButton, rightButton;

    /// <summary>What is seen of the paddle. It glides from step to step.</summary>
    public Node? look;

    int direction;

    protected override void OnStart()
    {
        Listen(leftButton, -1);
        Listen(rightButton, 1);
    }

    /// <summary>With keys, the next button may be down before the last one is let go.</summary>
    void Listen(Button? button, int way)
    {
        if (!button) return;
        button.Pressed.Add(() => StartMove(way));
        button.Released.Add(() =>
        {
            if (direction == way) StopMove();
        });
    }

    void StartMove(int way)
    {
        StopMove();
        direction = way;
        Run(ContinuousMove());
    }

    void StopMove()
    {
        direction = 0;
        StopRoutines();
    }

    IEnumerator<Wait> ContinuousMove()
    {
        while (true)
        {
            Step();
            yield return Wait.Seconds(moveInterval);
        }
    }

    void Step()
    {
        var (from, to) = (Node.Position2D.X, Math.Clamp(Node.Position2D.X + direction * moveDistance, boundary.xMin, boundary.xMax));
        Node.Position2D = Node.Position2D with { X = to };
        if (!look) return;
        look.LocalPosition2D += new Vector2(from - to, 0);
        look.MoveTo(Vector2.Zero, moveInterval / 2).Ease(Ease.Linear);
    }
}

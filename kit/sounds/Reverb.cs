namespace Whale.Kit;

/// <summary>The reverb applied to all sounds. It also removes frequencies that are too low to hear, and attenuates high ones.</summary>
sealed class Reverb(float echo)
{
    readonly Delay[] walls = [new(1116, 0.72f), new(1277, 0.72f), new(1422, 0.72f), new(1557, 0.72f)];
    readonly float[] scattered = new float[341];
    int index;
    float low, soft, softer;

    public float Process(float sample)
    {
        low += 0.005f * (sample - low);
        sample -= low;
        var echoes = 0f;
        foreach (var wall in walls) echoes += wall.Process(sample);
        echoes = Scatter(echoes / walls.Length);
        soft += 0.55f * (sample + echo * echoes - soft);
        softer += 0.55f * (soft - softer);
        return softer;
    }

    /// <summary>Diffuses the echoes with an all-pass filter, so that no single echo stands out.</summary>
    float Scatter(float sample)
    {
        var before = scattered[index];
        var now = scattered[index] = sample + 0.5f * before;
        if (++index == scattered.Length) index = 0;
        return before - 0.5f * now;
    }

    sealed class Delay(int length, float strength)
    {
        readonly float[] samples = new float[length];
        int index;
        float dull;

        public float Process(float sample)
        {
            var back = samples[index];
            dull += 0.6f * (back - dull);
            samples[index] = sample + strength * dull;
            if (++index == samples.Length) index = 0;
            return back;
        }
    }
}

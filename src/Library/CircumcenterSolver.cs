namespace QizoUtilities;

/// <summary>Computes the sphere through four points. If they lie in one plane, the radius is 0.</summary>
public sealed class CircumcenterSolver
{
    /// <summary>Up to this fraction of the largest coordinate cubed, a volume is a rounding error.</summary>
    const double FlatTolerance = 1e-12;

    double m_X0, m_Y0, m_Z0, m_Radius;

    public double[] Centre => [m_X0, m_Y0, m_Z0];
    public double Radius => m_Radius;
    public bool Valid => m_Radius != 0;

    /// <summary>Always gives a radius of 0: it takes four equally spaced points on a line from the origin.</summary>
    /// <param name="addZ">The distance between two neighbouring points.</param>
    public void Calculate(double addZ, double angleX, double angleY)
    {
        double tilt = double.DegreesToRadians(90 - angleY);
        double turn = double.DegreesToRadians(angleX);
        double[] step =
        [
            Math.Cos(tilt) * addZ,
            -Math.Sin(turn) * Math.Sin(tilt) * addZ,
            Math.Cos(turn) * Math.Sin(tilt) * addZ,
        ];
        double[] Point(int steps) => [.. step.Select(coordinate => coordinate * steps)];
        Calculate(Point(1), Point(2), Point(3), Point(4));
    }

    public void Calculate(double[] a, double[] b, double[] c, double[] d)
    {
        // one row per point: x² + y² + z², x, y, z, 1
        double[][] rows = [.. new[] { a, b, c, d }.Select(p => new[] { p[0] * p[0] + p[1] * p[1] + p[2] * p[2], p[0], p[1], p[2], 1 })];
        double Without(int column) => Determinant([.. rows.Select(row => row.Where((_, i) => i != column).ToArray())]);

        m_X0 = 0;
        m_Y0 = 0;
        m_Z0 = 0;
        m_Radius = 0;
        double volume = Without(0);
        double largest = new[] { a, b, c, d }.Max(static point => point.Max(Math.Abs));
        if (Math.Abs(volume) <= FlatTolerance * Math.Pow(largest, 3)) return;
        m_X0 = Without(1) / volume / 2;
        m_Y0 = -Without(2) / volume / 2;
        m_Z0 = Without(3) / volume / 2;
        m_Radius = Math.Sqrt(m_X0 * m_X0 + m_Y0 * m_Y0 + m_Z0 * m_Z0 - Without(4) / volume);
    }

    /// <summary>Computes a determinant by expansion along the first row.</summary>
    public static double Determinant(double[][] a) => a.Length == 1 ? a[0][0] : a[0].Select((value, column) =>
        (column % 2 == 0 ? value : -value) * Determinant([.. a.Skip(1).Select(row => row.Where((_, i) => i != column).ToArray())])).Sum();
}

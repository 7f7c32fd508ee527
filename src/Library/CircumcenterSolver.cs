namespace QizoUtilities;

/// <summary>The sphere through four points. There is none, and its radius 0, when they lie in one plane.</summary>
public sealed class CircumcenterSolver
{
    double m_X0, m_Y0, m_Z0, m_Radius;

    public double[] Centre => [m_X0, m_Y0, m_Z0];
    public double Radius => m_Radius;
    public bool Valid => m_Radius != 0;

    public void Calculate(double[] a, double[] b, double[] c, double[] d)
    {
        // a row a point: its distance from the origin squared, x, y, z, 1
        double[][] rows = [.. new[] { a, b, c, d }.Select(p => new[] { p[0] * p[0] + p[1] * p[1] + p[2] * p[2], p[0], p[1], p[2], 1 })];
        double Without(int column) => Determinant([.. rows.Select(row => row.Where((_, i) => i != column).ToArray())]);

        m_X0 = 0;
        m_Y0 = 0;
        m_Z0 = 0;
        m_Radius = 0;
        double volume = Without(0);
        if (volume == 0) return;
        m_X0 = Without(1) / volume / 2;
        m_Y0 = -Without(2) / volume / 2;
        m_Z0 = Without(3) / volume / 2;
        m_Radius = Math.Sqrt(m_X0 * m_X0 + m_Y0 * m_Y0 + m_Z0 * m_Z0 - Without(4) / volume);
    }

    /// <summary>Expands along the first row.</summary>
    public static double Determinant(double[][] a) => a.Length == 1 ? a[0][0] : a[0].Select((value, column) =>
        (column % 2 == 0 ? value : -value) * Determinant([.. a.Skip(1).Select(row => row.Where((_, i) => i != column).ToArray())])).Sum();
}

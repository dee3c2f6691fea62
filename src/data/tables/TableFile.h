#pragma once

#include <string>
#include <string_view>

/// A packed table is a compressed, scrambled run of cells: two counts of 32 bits, rows and columns, then the
/// cells row by row, each a count of 16 bits and so many bytes. Row 0 names the columns, rows 1 and 2 are
/// notes of the packer, the others are data.
namespace table_file {

inline constexpr int FirstDataRow = 3;
inline constexpr std::size_t MostBytesInCell = 65'535;

/// Of this build; packer and game have the same.
std::string_view Key();

/// The same call scrambles and unscrambles.
void Scramble(std::string& bytes, std::string_view key);

/// Throws std::runtime_error when the file is damaged.
std::string Unpack(std::string_view file, std::string_view key = Key());
std::string Pack(std::string plain, std::string_view key = Key());

/// Reads the cells of an unpacked table one after the other. Throws std::runtime_error when the counts cannot
/// be true or the bytes end early.
class Cells {
public:
    explicit Cells(std::string_view plain);

    int Rows() const { return rows_; }
    int Columns() const { return columns_; }

    std::string_view Next() {
        if (rest_.size() < 2)
            Refuse();
        const auto size = static_cast<unsigned char>(rest_[0]) + static_cast<unsigned char>(rest_[1]) * 256u;
        if (rest_.size() < 2 + size)
            Refuse();
        const std::string_view cell = rest_.substr(2, size);
        rest_.remove_prefix(2 + size);
        return cell;
    }

private:
    [[noreturn]] static void Refuse();
    int Count();

    std::string_view rest_;
    int rows_;
    int columns_;
};

} // namespace table_file
